#include <gmock/gmock.h>

#include "engine/services/ServiceStubs.hpp"
#include "game/items/Items.hpp"
#include "game/player/EffectsData.hpp"
#include "game/progression/ExpBuyWindow.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/progression/SkillPurchase.hpp"
#include "game/progression/SkillsWindow.hpp"
#include "game/stations/Stations.hpp"
#include "game/ui/Sprites.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace skills_test {

using namespace game;
using namespace game::progression;
using enum SkillEffectType;

struct Skills : testing::Test, PlayedGame {
  Skills() { Begin(); }

  static void Begin() {
    Enter("Game");
    Play(0.5);
  }
  static const SkillValue& Skill(const std::string& uid) { return *Get<const SkillsData>().Get(uid); }
  static int Level(const std::string& uid) { return Get<SkillsUpSaver>().GetLevelUp(uid); }
  static void Learn(const std::string& uid, int times) {
    for (; times > 0; --times) Get<SkillsUpSaver>().AddLevel(Skill(uid));
  }
  static float Factor(SkillEffectType effect) {
    return SkillEffectsManager::GetSkillEffectCoefFromDictionary(effect);
  }
  static int Seconds(const std::string& recipe) {
    return Get<const stations::Stations>().GetRecipe(recipe)->Duration();
  }
  static int Armor(const std::string& cloth) { return Get<const player::EffectsData>().GetArmor(cloth); }
};

TEST_F(Skills, ActAtOnceAfterARestartAndNeverInANewGame) {
  const int plank = Seconds("Plank1"), fish = Seconds("FishFried1"), parts = Seconds("GunParts1"),
            jacket = Armor("LeatherJacket");
  Learn("IronStomach", 7);  // the skill has only five steps
  Learn("Carpenter", 5);
  Learn("Cook", 2);
  Learn("Gunsmith", 4);
  Learn("Tailor", 5);
  Learn("Marksman", 1);
  for (const bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    EXPECT_FLOAT_EQ(Factor(Stomach), 1.3f);
    EXPECT_FLOAT_EQ(Factor(Earner), 0.85f);
    EXPECT_FLOAT_EQ(SkillEffectsManager::GetSkillEffectCoef({SurSlow, Throat}), 1.5f);
    EXPECT_EQ(Factor(AxeFight), 1);
    EXPECT_NEAR(Seconds("Plank1"), plank * 0.85 * 0.8, 1);
    EXPECT_NEAR(Seconds("FishFried1"), fish * 0.85 * 0.9, 1);
    EXPECT_NEAR(Seconds("GunParts1"), parts * 0.85 * 0.8, 1);
    EXPECT_NEAR(Armor("LeatherJacket"), jacket * 1.25, 1);
    if (!isRestarted) Begin();
  }
  Get<core::IDataService>().Delete(SkillsUpSaver::SAVE_KEY);
  Begin();
  EXPECT_EQ(Factor(Stomach), 1);
  EXPECT_EQ(Seconds("Plank1"), plank);
  EXPECT_EQ(Armor("LeatherJacket"), jacket);
}

TEST_F(Skills, ImproveClothesThatAreWornAlready) {
  const auto wear = [](const std::vector<const char*>& clothes) {
    const auto worn = Get<items::ContainersFactory>().Equipment();
    worn->Clear(true);
    for (size_t place = 0; place < clothes.size(); ++place)
      worn->Cells()[place]->Put(Get<items::Items>().Get(clothes[place]), 1);
    Play(0.1);
  };
  const auto protection = [] {
    auto& player = Get<player::ICharacteristicManager>();
    const auto& warmth = *player.GetCharacteristic("Temperature");
    return std::vector{player.GetCharacteristic("Armor")->Value(), warmth.Min(), warmth.Max()};
  };
  const std::vector<int> bare = protection();
  wear({"LeatherHat", "FurCoat"});
  const std::vector<int> before = protection();
  Learn("Tailor", 5);
  const std::vector<int> after = protection();
  EXPECT_GT(after[0], before[0]);
  wear({});
  EXPECT_EQ(protection(), bare);
  wear({"LeatherHat", "FurCoat"});
  EXPECT_EQ(protection(), after);
}

TEST_F(Skills, NameAllOthersThatHaveToComeFirst) {
  SkillValue skill = Skill("Skinner");
  skill.PreviousSkills = {{"SwiftFeet", 2}, {"IronStomach", 1}, {"Cook", 3}};
  Learn("IronStomach", 1);
  const SkillOffer offer =
      OfferOf(skill, Get<SkillPurchase>(), Get<SkillsUpSaver>(), Get<ui::LocalizationManager>());
  EXPECT_EQ(offer.Need, "Swift Feet, step 2\nCook and Gardener, step 3");
}

TEST_F(Skills, AreSoldOnlyToWhoMayLearnAndCanPay) {
  using Obstacle = SkillPurchase::Obstacle;
  auto& purchase = Get<SkillPurchase>();
  save::PlayerJson& player = *Get<player::PlayerManager>().GetPlayerJson();
  player.Dublon = 14;
  player.Level = 0;
  struct Case {
    const char* skill;
    int playerLevel, cost;  // as players see it; -1: nothing is sold
    Obstacle before;
  };
  const Case cases[] = {{"SwiftFeet", 40, -1, Obstacle::Skill}, {"HandyMan", 1, -1, Obstacle::Level},
                        {"IronStomach", 4, 0, Obstacle::None},  // a gift, whenever it is taken
                        {"SwiftFeet", 2, -1, Obstacle::Level},  {"SwiftFeet", 3, 9, Obstacle::None},
                        {"LongThrow", 3, -1, Obstacle::None}};
  for (const Case& each : cases) {
    SCOPED_TRACE(each.skill + std::string(" at ") + std::to_string(each.playerLevel));
    player.Level = each.playerLevel - 1;
    const int balance = player.Dublon, level = Level(each.skill);
    EXPECT_EQ(purchase.GetObstacle(Skill(each.skill)), each.before);
    EXPECT_EQ(purchase.IsReady(Skill(each.skill)), each.cost >= 0);
    purchase.Buy(Skill(each.skill));
    EXPECT_EQ(player.Dublon, balance - std::max(each.cost, 0));
    EXPECT_EQ(Level(each.skill), level + (each.cost >= 0));
  }
  Learn("IronStomach", 4);
  EXPECT_EQ(purchase.GetObstacle(Skill("IronStomach")), Obstacle::Highest);
  EXPECT_EQ(Get<SkillsUpSaver>().GetQuantityAvailable(4), 4);  // two below `IronStomach`, and two other roots
}

TEST_F(Skills, TheMissingLevelIsForSale) {
  auto& experience = Get<ExpirienceManager>();
  const auto buy = [&](double delay, int reachedMeanwhile = 0) {
    Get<engine::ServiceStubs>().Set(engine::Service::Store, engine::Conduct::Agree, delay);
    Play(0.5);
    Get<shop::OfferView>().Owner().At("Main/Panel/Buttons/Buy")->Find<ui::UISimpleButton>()->Click();
    Play(1);
    if (reachedMeanwhile > 0) experience.SetPlayerLevel(reachedMeanwhile);
    for (int second = 0; delay > 0 && second < delay + 6; ++second) engine::RunFrame(1);
    EXPECT_FALSE(Get<shop::OfferView>().Owner().IsActive());
  };
  Get<SkillPurchase>().Buy(Skill("HandyMan"));
  buy(0);
  EXPECT_EQ(experience.PlayerLevel(), 2);
  Get<core::OnBackFull>().Fire();
  Get<ui::WindowsController>().Window<ExpBuyWindowManager, int>().Fire(4);
  buy(16);  // a notice about the store lies over the window by then
  EXPECT_GE(experience.PlayerLevel(), 4);
  const int next = experience.PlayerLevel() + 1;
  Get<ui::WindowsController>().Window<ExpBuyWindowManager, int>().Fire(next);
  buy(2, next);
  EXPECT_GT(experience.PlayerLevel() + experience.CurrentExpirience(), next) << "what was paid for is lost";

  // Purchases that a restart has cut off give every level that they are enough for.
  const auto end = [](int amount) {
    auto& restore = Get<shop::InappRestoreManager>();
    restore.AddInapp("experience_1", "ExpBuyWindow", {{{"Experience"}, nullptr, amount}});
    restore.AddRestoreInapp({.Uid = "experience_1"}, [](const auto& give) { give(); });
    Play(6);
  };
  end(experience.NeedExpForGetLevel(9));
  EXPECT_EQ(experience.PlayerLevel(), 9);
  end(100);
  EXPECT_EQ(experience.PlayerLevel(), 9);
  EXPECT_EQ(experience.CurrentExpirience(), 100);
}

TEST_F(Skills, GoOnFromNonsenseInTheSave) {
  Get<core::IDataService>().SetString(
      SkillsUpSaver::SAVE_KEY,
      R"({"List":["{\"Uid\":\"IronStomach\",\"Level\":-2147483648}","{\"Uid\":\"HandyMan\",\"Level\":2147483647}",
                  "{\"Uid\":\"Forgotten\",\"Level\":2147483647}"]})");
  Begin();
  EXPECT_EQ(Level("HandyMan"), Skill("HandyMan").Levels.size());
  Learn("IronStomach", 1);
  EXPECT_EQ(Level("IronStomach"), 1);
}

TEST_F(Skills, HaveAWholeTable) {
  const auto& skills = Get<const SkillsData>();
  auto& texts = Get<ui::LocalizationManager>();
  for (const auto& [type, name] : EnumeratorsOf(SkillEffectType())) {
    SCOPED_TRACE(name);
    int most = 0;
    for (const SkillValue* const skill : skills.FindSkillsWithEffect(type))
      most += skills.GetEffect(type)->At(static_cast<int>(skill->Levels.size()));
    EXPECT_GT(most, 0);
    EXPECT_LT(most, 100);
    EXPECT_TRUE(texts.Has(skills.GetEffect(type)->Localization));
    EXPECT_TRUE(ui::UIAtlases::FindSprite(skills.GetEffect(type)->Icon));
  }
}

}  // namespace skills_test
