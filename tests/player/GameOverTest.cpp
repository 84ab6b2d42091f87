#include <gmock/gmock.h>

#include "engine/input/Input.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/services/ServiceStubs.hpp"
#include "game/construction/LiveBuildings.hpp"
#include "game/player/Install.hpp"
#include "game/player/StatisticsWindow.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/BindWindow.hpp"
#include "tests/save/LifeFixture.hpp"
#include "tests/startup/GameFixture.hpp"

namespace game_over_test {

using namespace game;
using namespace game::player;

struct GameOver : LifeFixture {
  GameOver() {
    Start();
    Game().Load();
    engine::Object& controls = engine::Object::Make("Controls");
    controls.Add<engine::Canvas>();
    controls.Add<ui::UIHudController>();
    engine::Object::Make("Windows", &controls).Add<engine::Rect>();
    InstallGameOver(*scene);
    Player().IsDie = true;
    Player().Death = "Zombie.3";
    Get<core::IDataService>().SetBool("GameOver.Tutorial.Done", true);
    Window().Show();
  }
  StatisticsWindowManager& Window() { return Get<StatisticsWindowManager>(); }
  std::string Text(const std::string& path) {
    return View().At("Content/" + path)->Find<engine::Label>()->GetText();
  }
  engine::Object& View() { return Get<StatisticsWindowView>().Owner(); }
  void Press(const std::string& button) {
    View().At("Content/Buttons/" + button)->Find<ui::UISimpleButton>()->Click();
    engine::clock::Advance(0.6);
    engine::AdvanceTweens();
  }
  int Water() { return Get<BlackWaterManager>().BlackWater(); }
  void Buy(int pack) {
    Get<BlackWaterBuyManager>().Show();
    Get<BlackWaterBuyManager>().Listen();
    engine::Object* const packs = Get<BlackWaterBuyWindow>().Owner().At("Main/Panel/Content/Packs");
    packs->Children().at(pack + 1)->Find<ui::UISimpleButton>()->Click();
  }
};

TEST_F(GameOver, TellsOfTheLife) {
  EXPECT_EQ(Text("Heading"), "THE DROWNED HAVE LONG ARMS.");  // one text for every level of an enemy
  const std::pair<int, const char*> times[] = {
      {59, "0min"}, {3'599, "59min"}, {3'600, "1h 0min"}, {86'400, "1d 0h 0min"}, {90'061, "1d 1h 1min"}};
  for (const auto& [seconds, text] : times) EXPECT_EQ(Window().GetDHMFromSeconsds(seconds), text);
  EXPECT_EQ(Window().GetDHMSFromSeconsds(90'061), "1d 1h 1min 1s");
}

TEST_F(GameOver, HasWordsForEverythingThatKills) {
  std::vector<std::string> causes = {"Hunger", "Thirst", "Temperature"};
  for (const enemies::EnemyModel& enemy : engine::Asset<enemies::EnemyModels>("EnemyModels").GetAll())
    causes.push_back(enemy.Uid());
  const auto& buildings = engine::Asset<construction::LiveBgData>("LiveBgData");
  for (const items::Item& item : engine::Asset<items::Items>("Items").All()) {
    const construction::LiveBgValue* const building = buildings.GetParametersForBuilding(item.GetUid());
    if (item.OnConsume.Health < 0 || (building && building->Attack > 0)) causes.push_back(item.GetUid());
  }
  for (const std::string& cause : causes) {
    Player().Death = cause;
    Window().Show();
    EXPECT_NE(Text("Heading"), "EXCEPTION") << cause;
  }
}

TEST_F(GameOver, SellsTheWayBackOnce) {
  Get<BlackWaterManager>().Add(1 - Water());
  View().At("Content/Buttons/Paid")->Find<ui::UISimpleButton>()->Click();
  EXPECT_EQ(Water(), 1);  // if the game ends now, the player is still dead
  Press("Paid");
  EXPECT_EQ(Water(), 0);
  EXPECT_EQ(Player().RespawnType, save::RespawnType::BlackWater);
  EXPECT_TRUE(engine::Scenes::IsLeaving());
}

TEST_F(GameOver, StaysWithoutBlackWater) {
  Get<BlackWaterManager>().Add(-Water());
  Press("Paid");
  EXPECT_EQ(Water(), 0);
  EXPECT_FALSE(engine::Scenes::IsLeaving());
  Press("Free");
  EXPECT_EQ(Player().RespawnType, save::RespawnType::Free);
  EXPECT_TRUE(engine::Scenes::IsLeaving());
}

TEST_F(GameOver, SellsBlackWater) {
  Get<BlackWaterManager>().Add(-Water());
  Player().Dublon = 20;
  Buy(2);  // too dear, and the store is still closed
  EXPECT_EQ(Water(), 0);
  Buy(0);
  EXPECT_EQ(Water(), 1);
  EXPECT_EQ(Player().Dublon, 5);
  Window().Listen();
  EXPECT_EQ(Text("Life/Water"), "1");
}

TEST_F(GameOver, SellsTheGoldThatIsMissing) {
  auto& stubs = Get<engine::ServiceStubs>();
  stubs.Set(engine::Service::Store, engine::Conduct::Agree);
  Get<engine::Http>().SetReachability(engine::Reachability::Local);
  Get<BlackWaterManager>().Add(-Water());
  Player().Dublon = 0;
  Get<shop::MarketProxy>();
  stubs.Tick();  // the store opens
  Buy(1);
  const engine::Object& offer = *Get<shop::OfferView>().Owner().At("Main/Panel");
  EXPECT_THAT(offer.At("Text")->Find<engine::Label>()->GetText(),
              testing::StartsWith("You have 0 and need 70 more."));
  offer.At("Buttons/Buy")->Find<ui::UISimpleButton>()->Click();
  run->Get<engine::SettingsStore>().Commit();  // the store is asked once the purchase is on the disk
  Get<shop::MarketProxy>().Tick();
  stubs.Tick();
  EXPECT_EQ(Water(), 5);
  EXPECT_EQ(Player().Dublon, 125 - 70);
}

struct SceneAfterADeath : GameFixture {};

TEST_F(SceneAfterADeath, HearsTheStoresAnswers) {
  Enter("GameOver");
  Get<engine::Http>().SetReachability(engine::Reachability::None);
  Get<shop::MarketProxy>().Restore();
  EXPECT_TRUE(Get<ui::UIAlertAttentionPopup>().Owner().IsActive());
}

TEST_F(SceneAfterADeath, HasItsFirstWordBeforeTheButtonsAreReady) {
  Enter("GameOver");
  const auto& button =
      *Get<StatisticsWindowView>().Owner().At("Content/Buttons/Free")->Find<ui::UISimpleButton>();
  EXPECT_TRUE(button.IsBlocked());
  Play(11);
  EXPECT_FALSE(button.IsBlocked());
}

TEST_F(SceneAfterADeath, HearsNoPressThatBeganInTheDark) {
  Enter("GameOver");
  Get<core::IDataService>().SetBool("GameOver.Tutorial.Done", true);
  Play(0.1);
  const glm::vec2 place =
      Get<StatisticsWindowView>().Owner().At("Content/Buttons/Free")->Find<engine::Rect>()->Middle();
  const auto press = [&](double seconds) {
    engine::Input::PressFinger(0, place, true);
    Play(seconds);
    engine::Input::PressFinger(0, place, false);
    Play(0.02);
  };
  press(0.1);
  Enter("GameOver");
  const auto& window = *Get<StatisticsWindowView>().Owner().Find<engine::Animator>();
  for (const double seconds : {0.1, 0.1, 0.1, 1.0}) {  // three short presses, and a long one
    press(seconds);
    Play(0.3);
  }
  EXPECT_FALSE(window.GetBool("Hide"));
  press(0.1);
  EXPECT_TRUE(window.GetBool("Hide"));
}

}  // namespace game_over_test
