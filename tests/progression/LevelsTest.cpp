#include <gmock/gmock.h>

#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace levels_test {

using namespace game;
using namespace game::progression;
using testing::ElementsAre;

struct Levels : testing::Test, PlayedGame {
  Levels() {
    Enter("Game");
    Play(0.5);
    Get<core::StatisticsAdd>().Listen(this, &Levels::OnStatistic);
  }
  void OnStatistic(std::string uid, double) {
    if (uid.starts_with("level.up")) counted.push_back(uid.substr(8));
  }
  ExpirienceManager& Level() { return Get<ExpirienceManager>(); }
  void Gain(core::ExpType type) { Get<core::AddExpirience>().Fire(type); }
  void Gain(int amount) { Get<core::AddQuantityExperience>().Fire(amount); }
  const player::ICharacteristic& Health() {
    return *Get<player::ICharacteristicManager>().GetCharacteristic("Health");
  }

  std::vector<std::string> counted;
};

TEST_F(Levels, ComeOneAtATimeAndHeal) {
  core::Lessons::TutorialDone = false;
  const auto& table = Get<const ExpData>();
  Get<player::ICharacteristicManager>().Change("Health", {.Value = -30});
  const int enough = static_cast<int>(Level().ExpirienceForLevel());
  Gain(enough - 1);
  EXPECT_EQ(Level().PlayerLevel(), 1);
  Gain(core::ExpType::Station);  // stations give no experience in the tutorial
  EXPECT_EQ(Level().CurrentExpirience(), enough - 1);
  EXPECT_EQ(Level().NeedExpForGetLevel(2), table.ExpForLevel(1, 1) - enough + 1);
  Gain(enough * 50);
  EXPECT_EQ(Level().PlayerLevel(), 2);
  EXPECT_EQ(Level().CurrentExpirience(), 0);
  EXPECT_EQ(Health().Max(), table.HpOnLevel(1));
  EXPECT_EQ(Health().Value(), Health().Max());
  EXPECT_THAT(counted, ElementsAre("2"));

  Gain(core::ExpType::ResFromOcean);
  EXPECT_EQ(Level().CurrentExpirience(), table.ExpForType(core::ExpType::Loot, 1));
  core::SaveSwitches::SandboxEnabled = true;
  Gain(core::ExpType::Loot);
  Gain(7);
  EXPECT_EQ(Level().CurrentExpirience(), table.ExpForType(core::ExpType::Loot, 1));
}

TEST_F(Levels, CanBeBoughtAndEnd) {
  Level().SetPlayerLevel(4);
  EXPECT_THAT(counted, ElementsAre("4", "2", "3", "4"));
  Gain(74);
  const int missing = Level().NeedExpForGetLevel(5);
  Gain(missing - 1);
  EXPECT_EQ(Level().PlayerLevel(), 4);
  Gain(1);
  EXPECT_EQ(Level().PlayerLevel(), 5);
  const int last = Get<const ExpData>().LevelMax();
  Level().SetPlayerLevel(last);
  Gain(1'000'000);
  EXPECT_EQ(Level().PlayerLevel(), last);
  EXPECT_EQ(Level().CurrentExpirience(), 1'000'000);
}

TEST(LevelTable, SellsAWholeLevelAlsoBeforeAnEasierOne) {
  ExpData table;
  engine::JsonReader reader(R"({"Levels": [{"Level": 1, "ForLevel": 50}, {"Level": 2, "ForLevel": 100},
                                       {"Level": 3, "ForLevel": 80}]})");
  reader.Value(table);
  EXPECT_EQ(table.ExpForLevelUp(20, 0), 80);
  EXPECT_EQ(table.ExpForLevelUp(20, 1), 80);
}

TEST_F(Levels, TellWhichRecipesCameWithThem) {
  Level().SetPlayerLevel(2);
  const auto& sent = engine::Scenes::RunServices().Get<engine::ServiceStubs>().Notes();
  const auto times = [&](const std::string& recipe) {
    return std::ranges::count(sent, "Metrics: game.craft.research {\"recipe\":\"" + recipe + "\"}");
  };
  Gain(1'000'000);  // the third level
  for (const auto& [recipe, told] : {std::pair("Campfire", 0), {"Radar", 1}, {"Boat", 1}, {"Furnace", 0}})
    EXPECT_EQ(times(recipe), told) << recipe;
}

TEST_F(Levels, WaitForTheirWindow) {
  core::Lessons::TutorialDone = true;
  auto& windows = Get<ui::WindowsController>();
  Get<construction::ReplaceSignals>().Craft.Fire();
  Level().SetPlayerLevel(2);
  Calm();
  EXPECT_EQ(windows.OpenWindows(), 1);
  Get<construction::ReplaceSignals>().Reset.Fire();
  Calm();
  EXPECT_EQ(windows.OpenWindows(), 2);
  EXPECT_TRUE(Get<LevelUpWindowView>().Owner().IsActive());
}

TEST_F(Levels, AnnounceWhatIsMadeByHand) {
  constexpr int kPistol = 18;  // this level opens only the pistol
  core::Lessons::TutorialDone = true;
  Get<ui::WindowsController>().Window<LevelUpWindowManager, int>().Fire(kPistol);
  Play(0.2);
  const engine::Object& view = Get<LevelUpWindowView>().Owner();
  EXPECT_TRUE(view.IsActive());
  EXPECT_EQ(
      std::ranges::count_if(view.At("Main/Panel/Content/Recipes")->Children(), &engine::Object::IsActive), 1);
}

TEST(PreviewOfLevel, TakesSomeOfEachTab) {
  const auto preview = [](const std::vector<std::string>& types) {
    std::vector<items::Recipe> recipes(types.size());
    std::vector<const items::Recipe*> all;
    for (size_t i = 0; i < types.size(); ++i) {
      recipes[i].Uid = types[i] + std::to_string(i);
      recipes[i].Type = types[i];
      all.push_back(&recipes[i]);
    }
    std::vector<std::string> uids;
    for (const items::Recipe* recipe : PreviewOfLevel(all, {"Production", "A", "B", "C", "D"}))
      uids.push_back(recipe->Uid);
    return uids;
  };
  EXPECT_THAT(preview({"Production", "Production", "Production", "Production", "Production"}),
              ElementsAre("Production0", "Production1", "Production2", "Production3"));
  EXPECT_THAT(preview({"C", "B", "A", "Production", "Production"}),
              ElementsAre("Production3", "Production4", "A2", "B1"));
  EXPECT_THAT(preview({"A", "A", "B"}), ElementsAre("A0", "A1", "B2"));
}

}  // namespace levels_test
