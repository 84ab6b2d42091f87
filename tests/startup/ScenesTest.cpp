// The scenes of the game with everything that they are composed of.
#include <gmock/gmock.h>

#include <sstream>

#include "engine/base/Tally.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/SettingsPrefs.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Stepable.hpp"
#include "game/hud/DelayCounters.hpp"
#include "game/map/LocationMap.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/startup/Online.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

struct ScenesOfGame : GameFixture {
  using Names = std::vector<std::string>;

  /// The `named` services of the running scene that have this contract, in their execution order.
  template <class Contract>
  static Names OrderOf(const Names& named) {
    Names ordered;
    for (Contract* service : engine::Scenes::Services().GetAll<Contract>()) {
      const std::string name = engine::ReadableName(typeid(*service));
      const std::string own = name.substr(name.rfind(':') + 1);
      if (std::ranges::count(named, own)) ordered.push_back(own);
    }
    return ordered;
  }

  /// Expects that all of these services are there and run in this order, as the game scene's installer has
  /// it.
  template <class Contract>
  static void ExpectOrder(const std::string& list) {
    std::istringstream words(list);
    const Names order{std::istream_iterator<std::string>(words), {}};
    EXPECT_EQ(OrderOf<Contract>(order), order);
  }
};

TEST_F(ScenesOfGame, EverythingFindsWhatItNeeds) {
  engine::Container& scene = Enter("Game");
  scene.Tick();
  EXPECT_TRUE(scene.Get<game::save::SaveGameManager>().GetPlayer());
  EXPECT_EQ(scene.Get<game::core::StatisticsManager>().Get("player.gameLaunch"), 1);
}

TEST_F(ScenesOfGame, ALifeBeginsWhereNothingThatIsStoredCanBeRead) {
  Enter("Game").Get<game::save::SaveGameManager>().Save(false, "test");
  auto& settings = Get<engine::SettingsStore>();
  for (const std::string& key : settings.Keys()) settings.SetText(key, "x");
  EXPECT_TRUE(Enter("Game").Get<game::items::ContainersFactory>().Belt()->Find("Hook"));
}

TEST_F(ScenesOfGame, TheDeadChooseAWayBackAlsoAfterARestart) {
  auto& game = Enter("Game").Get<game::save::SaveGameManager>();
  game.GetPlayer()->IsDie = true;
  game.Save(false, "test");
  log.clear();
  Enter("Game");
  Play(0.1);
  EXPECT_EQ(engine::Scenes::ActiveName(), "GameOver");
  EXPECT_THAT(log, testing::Not(testing::Contains(testing::HasSubstr("characteristic"))));
}

TEST_F(ScenesOfGame, TellsThatAGameDoesNotOpen) {
  struct Fault {
    void OnCount(std::string) { throw std::runtime_error("a nail in the works"); }
  } fault;
  Enter("Map");
  Get<game::core::StatisticsInc>().Listen(&fault, &Fault::OnCount);
  Enter("Game");
  Get<game::core::StatisticsInc>().Leave(&fault, &Fault::OnCount);
  Play(0.5);
  EXPECT_EQ(engine::Scenes::ActiveName(), "Map");
  EXPECT_THAT(log, testing::Contains(testing::HasSubstr("a nail in the works")));
  const engine::Object* const popup = engine::World::FindByName("AlertPopup(Clone)");
  ASSERT_TRUE(popup && popup->IsActive());
  EXPECT_THAT(popup->At("Main/Panel/Text")->Find<engine::Label>()->GetText(),
              testing::HasSubstr(engine::files::Saved().string()));
}

TEST_F(ScenesOfGame, LivesWithoutAStoredHealth) {
  Enter("Game").Get<game::save::SaveGameManager>().Save(false, "test");
  Get<game::core::IDataService>().SetString(game::core::SettingsPrefs::GetKey("CharacteristicSaveLoad"),
                                            R"({"Datas":[{"Uid":"Hunger","Value":50}]})");
  EXPECT_GT(Enter("Game").Get<game::player::ICharacteristicManager>().GetCharacteristic("Health")->Value(),
            0);
  EXPECT_EQ(Get<game::player::ICharacteristicManager>().GetCharacteristic("Hunger")->Value(), 50);
}

struct Commits {
  void Count() { ++number; }
  int number = 0;
};

TEST_F(ScenesOfGame, WhatHappensInOneFrameReachesTheDiskTogether) {
  engine::Container& scene = Enter("Game");
  Play(0.1);
  Commits commits;
  Get<engine::SettingsStore>().Committing.Listen(&commits, &Commits::Count);
  for (int part = 0; part < 3; ++part) Get<game::core::IDataService>().Save(false);
  EXPECT_EQ(commits.number, 0);
  scene.LateTick();
  EXPECT_EQ(commits.number, 1);

  // In the background no frame ends, but answers still come.
  Get<engine::AppPaused>().Fire(true);
  commits.number = 0;
  for (int part = 0; part < 3; ++part) Get<game::core::IDataService>().Save(false);
  EXPECT_EQ(commits.number, 0);
  Get<engine::AppResting>().Fire();
  EXPECT_EQ(commits.number, 1);
  Get<engine::SettingsStore>().Committing.Leave(&commits, &Commits::Count);
}

/// The game rests while it is minimised or behind another window.
TEST_F(ScenesOfGame, TheCloudHearsOnceOfEachRest) {
  engine::Scenes::RunServices().Bind<engine::AppQuitting>();
  engine::Scenes::RunServices().Bind<engine::AppResting>();
  Enter("Game");
  Play(0.1);
  auto& saves = Get<game::save::SaveDataManager>();
  saves.SetAwaitsCloud(false);
  Get<game::save::LoginProxy>().LoadAll();
  auto& focused = Get<engine::AppFocused>();
  auto& paused = Get<engine::AppPaused>();
  const auto save = [] { Get<game::save::SaveGameManager>().Save(false, "test"); };
  const auto expect = [&](const char* request, std::ptrdiff_t times) {
    while (Get<engine::Http>().IsBusy()) Get<engine::Http>().Poll(0.01);
    const auto requests = Get<game::startup::Online>().Server()->GetRequests();
    EXPECT_EQ(std::ranges::count_if(requests, [&](const auto& each) { return each.starts_with(request); }),
              times)
        << request;
  };
  for (const bool isMinimised : {false, true}) {
    SCOPED_TRACE(isMinimised);
    Play(11);  // no other device has what is saved from now on
    save();
    EXPECT_TRUE(saves.HasPlayedOn());
    focused.Fire(false);
    if (isMinimised) paused.Fire(true);
    expect("POST /cloud/save", 1 + isMinimised);
    if (isMinimised) paused.Fire(false), focused.Fire(false);  // behind another window now
    save();
    EXPECT_FALSE(saves.HasPlayedOn()) << "while it rested";
    expect("GET /cloud/status", isMinimised);
    focused.Fire(true);
    save();
    EXPECT_FALSE(saves.HasPlayedOn()) << "before the answer";
    expect("GET /cloud/status", 1 + isMinimised);
  }
  // Several quick looks into other windows cause no upload. The first longer one does.
  for (int look = 0; look < 5; ++look) {
    focused.Fire(false);
    Get<engine::AppResting>().Fire();
    focused.Fire(true);
    Play(0.5);
  }
  focused.Fire(false);
  expect("POST /cloud/save", 2);
  for (int tick = 0; tick < 3; ++tick) {
    engine::clock::Advance(11);
    Get<engine::AppResting>().Fire();
    expect("POST /cloud/save", 3);
  }
  focused.Fire(true);
  expect("POST /cloud/save", 3);
  // Quitting while the game rests uploads nothing more, since another device may have gone on with the life.
  focused.Fire(false);
  Get<engine::AppQuitting>().Fire();
  expect("POST /cloud/save", 4);
}

TEST_F(ScenesOfGame, VisitsToTheMenuLeaveNothingBehind) {
  const auto visit = [] {
    engine::Chance().Seed(1);
    Enter("Game");
    Play(0.5);
    Enter("Map");
    Play(0.1);
    auto held = engine::Tally::All();
    held["saved"] = {{"timers", held["saved bytes"][game::core::GameTimer::SAVE_KEY]}};
    return held;
  };
  for (int time = 0; time < 3; ++time) visit();  // the third visit opens an invitation
  auto before = visit(), after = visit();
  for (const char* const kind :
       {"in the physics", "listeners", "routines", "saved", "tweens and delayed calls"})
    EXPECT_EQ(after[kind], before[kind]) << kind;
}

TEST_F(ScenesOfGame, TheBalanceIsKnownFromTheStart) {
  Enter("Game").Get<game::core::DublonSignals>().DublonAdd.Fire(50, "test");
  EXPECT_GE(Enter("Game").GetAll<game::hud::IDelayCounter>()[0]->GetNewValue(), 50);
}

TEST_F(ScenesOfGame, ServicesOfTheGameSceneTakeTurns) {
  Enter("Game");
  ExpectOrder<engine::IInitializable>(
      "GameStarter GameTimeManager AddItemAfterSetNewInterface InterstitialController "
      "UnblockSandboxRecipesManager QuestStarter StationUpgradeSuccessfully ExpirienceManager "
      "AchievementsManager AdvertiseShow Player3dManager AddInventoryOffer EnemyFabric IslandsViewManager "
      "IslandsGenerator AnalyticsForIslandDrop");
  ExpectOrder<engine::ITickable>(
      "HealthRegeneratorManager StepableManager WindowsOpenSequencer SharkDetectorManager DamageShowManager "
      "ThreeItemsInAppManager NewBuildProxyReplacer TimeOffersManager "
      "QuestPanelDailyProhibitedManager CollectorManager QuestManager SaveGameManager PlayerStatusManager "
      "DropFromPlayerManager");
  ExpectOrder<game::core::IStepable>(
      "FloatingItemsManager WorldTimeManager QuestTextMessage HudControlsManager HealthManager "
      "LowStatusManager LotteryBoxWindowManager ActionWithItemsManager CraftRecipesStudiedManager "
      "SuperboxManager UltraModernPrizeForSequenceManager CollectorWindowManager StationUpgradableManager "
      "SequenceStationPanelManager ConsoleManager BuildingHealthBarManager DaysManager "
      "HelperRaycastForPickRes ActivityController EnemySpawingManager");
  ExpectOrder<game::core::ILateStepable>(
      "PickableSpawner MovementController HudMarkerManager HealthBarManager");
}

TEST_F(ScenesOfGame, ASceneCanHoldTheSmallMap) {
  Write("resources/Test/House.json", R"({"Animator": {}, "UIWorldButton": {},
      "LocationView": {"_uid": "House", "_prefab": ".", "_button": ".", "_canvasAnimator": "."}})");
  Write("settings/TestPlaces.json", R"({"_locations": ["Test/House"]})");
  Write("scenes/SmallMap.json", R"([{"MapSettings": {"_dataBase": "TestPlaces"}}])");
  EXPECT_EQ(Enter("SmallMap").Get<game::map::LocationView>("House").Uid(), "House");
  EXPECT_TRUE(engine::World::FindByName("House(Clone)"));
}

}  // namespace
