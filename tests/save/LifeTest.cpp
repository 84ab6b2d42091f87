#include <gmock/gmock.h>

#include "game/core/Lessons.hpp"
#include "game/items/AddItemAfterSetNewInterface.hpp"
#include "game/player/EffectsManager.hpp"
#include "tests/save/LifeFixture.hpp"

namespace life_test {

using namespace game;
using core::SaveSwitches;
using core::ThingType;
using save::RespawnType;
using testing::ElementsAre;
using testing::IsEmpty;

struct Life : LifeFixture {
  std::shared_ptr<items::StackContainer> Stack(const std::shared_ptr<items::IStorage>& storage) {
    return Get<items::ContainersFactory>().Stack(storage);
  }
  std::shared_ptr<items::StackContainer> Belt() { return Stack(Get<items::ContainersFactory>().Belt()); }
  std::shared_ptr<items::StackContainer> Backpack() {
    return Stack(Get<items::ContainersFactory>().Backpack());
  }
  /// "Log:3 Hook:1", cell by cell.
  std::string Carried() {
    std::string carried;
    for (const auto& container : {Belt(), Backpack()})
      for (const items::CellRef& cell : container->Storage->Cells())
        if (cell->Thing())
          carried +=
              (carried.empty() ? "" : " ") + cell->Thing()->GetUid() + ":" + std::to_string(cell->Quantity());
    return carried;
  }
  /// Ends the life as a death and the choice of a way back do.
  void Die(RespawnType type) {
    Player().IsDie = true;
    Player().Death = "Shark";
    Player().RespawnType = type;
    Game().Save(true, "onDie");
  }
  void Pass(double seconds) {
    engine::clock::Advance(seconds);
    scene->Tick();
  }
};

const std::string kStart = "Hook:1 Bottle:2 Canned:1 Trash:4";

TEST_F(Life, BeginsWithItsThingsOnce) {
  Start();
  EXPECT_TRUE(Game().Load());
  EXPECT_EQ(Carried(), kStart);
  EXPECT_EQ(Player().Dublon, 20);
  EXPECT_EQ(Player().Health.Value, 100);
  Player().Dublon = 7;
  Game().Save(false, "test");

  Start();
  EXPECT_TRUE(Game().Load());
  EXPECT_EQ(Carried(), kStart);
  EXPECT_EQ(Player().Dublon, 7);
  EXPECT_EQ(Get<core::StatisticsManager>().Get("player.gameLaunch"), 2);
}

TEST_F(Life, OfANewGameKeepsNameAndCurrency) {
  Start();
  Game().Load();
  Backpack()->Put(ThingType{"Plank"}, 3);
  Player().Name = "Ann";
  Player().Dublon = 500;
  Player().SavedItems = {{{"Rope"}, nullptr, 5, 0}, {{"Candle"}, nullptr, 1, 0}};
  Die(RespawnType::NewGame);
  Get<core::StatisticsManager>().ClearAll();

  Start();
  EXPECT_TRUE(Game().Load());
  EXPECT_EQ(Carried(), kStart + " Rope:5");
  EXPECT_EQ(Player().Name, "Ann");
  EXPECT_EQ(Player().Dublon, 500);
  EXPECT_FALSE(Player().IsDie);

  Start();  // what was saved is the new life, not the one before
  EXPECT_TRUE(Game().Load());
  EXPECT_EQ(Carried(), kStart + " Rope:5");
}

TEST_F(Life, HasAllThatAnOlderOneLeftFromItsFirstSaveOn) {
  Start();
  Game().Load();
  for (const char* uid :
       {"Log", "Rope", "Plank", "Nails", "Cloth", "Stone", "Coconut", "StartBackpack", "WoodenHammer"})
    Player().SavedItems.push_back({{uid}, nullptr, 1, 0});
  Die(RespawnType::NewGame);

  Start();
  Get<items::AddItemAfterSetNewInterface>();
  Game().Load();
  Start();  // as after a power cut
  Game().Load();
  EXPECT_EQ(Carried(),
            "Hook:1 StartBackpack:1 Bottle:2 Canned:1 Trash:4 Log:1 Rope:1 Plank:1 Nails:1 Cloth:1 Stone:1 "
            "Coconut:1");
  EXPECT_EQ(Get<shop::MailManager>().CountOf("Hammer"), 1);
}

struct Drop {
  void OnDrop(items::ItemsForAdd dropped) {
    for (const auto& item : dropped.Items) uids.push_back(item.Uid);
  }
  std::vector<std::string> uids;
};

TEST_F(Life, AfterDeathCostsWhatTheWayBackSays) {
  const std::string things =
      "Hook:1 Axe:1 StartBackpack:1 Log:1 Rope:1 KeyCard:1 Plank:1 Nails:1 Cloth:1 Stone:1";
  const struct {
    RespawnType type;
    std::string kept;
    size_t dropped;
    int health, hunger;
  } cases[] = {{RespawnType::BlackWater, things, 0, 100, 100},
               {RespawnType::Free, "Hook:1 StartBackpack:1 KeyCard:1", 7, 50, 50},
               {RespawnType::Video, "Hook:1 StartBackpack:1 Log:1 Rope:1 KeyCard:1 Plank:1 Nails:1 Cloth:1",
                0, 75, 75}};
  for (const auto& way : cases) {
    SCOPED_TRACE(engine::NameOf(way.type));
    Start();
    Game().Load();
    Belt()->ClearAll();
    Backpack()->ClearAll();
    for (const char* uid : {"Hook", "Axe", "StartBackpack"}) Belt()->Put(ThingType{uid}, 1);
    Get<core::PlayerBackpackActivate>().Fire(true, "StartBackpack");
    for (const char* uid : {"Log", "Rope", "KeyCard", "Plank", "Nails", "Cloth", "Stone"})
      Backpack()->Put(ThingType{uid}, 1);
    Get<player::PlayerStatus>().Health.Value = 0;
    Die(way.type);

    Start();
    Drop drop;
    Get<core::CreateDropFromPlayer>().Listen(&drop, &Drop::OnDrop);
    EXPECT_TRUE(Game().Load());
    EXPECT_EQ(Carried(), way.kept);
    EXPECT_TRUE(Get<items::PlayerBackpacksManager>().SelectedBackpack);  // the backpack is still worn
    EXPECT_EQ(drop.uids.size(), way.dropped);
    EXPECT_FALSE(Player().IsDie);
    EXPECT_TRUE(Player().ToCharacteristic);
    EXPECT_EQ(Player().Health.Value, way.health);
    EXPECT_EQ(Player().Hunger.Value, way.hunger);
  }
}

TEST_F(Life, WaitsForTheChoiceOfAWayBack) {
  Start();
  Game().Load();
  Die(RespawnType::None);
  Start();
  EXPECT_FALSE(Game().Load());
  EXPECT_TRUE(engine::Scenes::IsLeaving());
  EXPECT_TRUE(Player().IsDie);
}

TEST_F(Life, IsSavedEachMinuteAndAfterPauses) {
  Start();
  Game().Load();
  const auto savesAfter = [&](double seconds) {
    const int before = Stored().uploads;
    Pass(seconds);
    return Stored().uploads - before;
  };
  EXPECT_EQ(savesAfter(59), 0);
  EXPECT_EQ(savesAfter(1.1), 1);
  EXPECT_EQ(savesAfter(1), 0);
  for (const bool isPause : {true, false}) {
    Get<core::Pause>().Fire(isPause);
    EXPECT_EQ(savesAfter(0.1), 1);
    EXPECT_EQ(savesAfter(5), 0);
  }
  SaveSwitches::StopSave = true;
  EXPECT_EQ(savesAfter(60), 1) << "only what goes into the cloud waits";
  EXPECT_EQ(Get<core::StatisticsManager>().GetLocalEntry("player.gameTime").Total, 4 * 60);
}

/// In the background the system may end the game without telling it.
TEST_F(Life, IsSavedWhenTheGameGoesIntoTheBackground) {
  Start();
  Game().Load();
  Backpack()->Put(ThingType{"Log"}, 3);
  const int before = Stored().uploads;
  run->Get<engine::AppPaused>().Fire(true);
  EXPECT_EQ(Stored().uploads, before + 1) << "another device may go on from here";
  Start();
  Game().Load();
  EXPECT_EQ(Backpack()->Count(ThingType{"Log"}), 3);
}

TEST_F(Life, GoesOnWhereTheProgramEnded) {
  Start();
  Game().Load();
  auto& statuses = Get<player::PlayerStatus>();
  statuses.Health.Value = 1000;
  statuses.Thirst.Value = 40;
  statuses.Thirst.TimerAdv = 12;
  statuses.Thirst.CurrentAlertStep = 1;
  Get<world::WorldTimeManager>().AddDay(1);
  for (int frame = 0; frame < 60; ++frame) {
    engine::clock::Advance(0.1);
    Get<world::WorldTimeManager>().Step();
  }
  SaveSwitches::StopSave = true;  // the player came back to the game without a network
  run->Get<engine::AppQuitting>().Fire();

  Start();
  Game().Load();
  auto& loaded = Get<player::PlayerStatus>();
  EXPECT_EQ(loaded.Health.Value, 100);
  EXPECT_EQ(loaded.Thirst.Value, 40);
  EXPECT_EQ(loaded.Thirst.TimerAdv, 12);
  EXPECT_EQ(loaded.Thirst.CurrentAlertStep, 1);
  EXPECT_EQ(loaded.Hunger.Value, 100);
  EXPECT_NEAR(core::kWorldTime.Read(Get<core::ObserverManager>())->Value(), 140 + 480, 3);
  EXPECT_EQ(Stored().GetString("Save.Version"), "1.200.0");
}

TEST_F(Life, IsTheSameWhenTheClockWasSetBack) {
  core::Lessons::TutorialDone = true;
  const auto begin = [this] {
    Start();
    Game().Load();
    auto& effects = Get<player::EffectsManager>();
    Get<player::ICharacteristicManager>().Load();
    effects.Load();
    const player::PlayerStatus& statuses = Get<player::PlayerStatus>();
    return std::array{statuses.Health.Value, statuses.Hunger.Value, statuses.Thirst.Value};
  };
  begin();
  Get<player::ICharacteristicManager>().Change("Thirst",
                                               {.Type = player::EffectType::increment, .Value = -40});
  Game().Save(false, "test");
  const std::string carried = Carried();

  engine::clock::Detach(engine::clock::kUnixEpoch + 1'690'000'000 * engine::clock::kTicksPerSecond);
  EXPECT_THAT(begin(), ElementsAre(100, 100, 60));
  EXPECT_EQ(Carried(), carried);
}

TEST_F(Life, InTheSandboxAndInTheOrdinaryGameAreTwo) {
  Start();
  Game().Load();
  Player().Level = 11;
  Backpack()->Put(ThingType{"KeyCard"}, 1);
  Game().Save(true, "test");
  const std::string ordinary = Carried();

  SaveSwitches::SandboxEnabled = true;
  EnterScene();
  Game().Load();
  EXPECT_EQ(Player().Level, 11);
  Backpack()->ClearAll();
  for (const char* uid : {"Log", "KeyCard"}) Backpack()->Put(ThingType{uid}, 1);
  Player().Dublon = 3;
  Game().Save(true, "test");

  SaveSwitches::SandboxEnabled = false;
  run->Get<player::PlayerManager>().SaveData();  // as a purchase between the two games does
  EnterScene();
  Game().Load();
  EXPECT_EQ(Carried(), ordinary);
  EXPECT_EQ(Player().Dublon, 3);
  EXPECT_GT(Player().RecipeUids.size(), 1u);
  Game().Save(true, "test");

  Start();
  SaveSwitches::SandboxEnabled = true;
  EnterScene();
  Game().Load();
  EXPECT_EQ(Carried(), "Hook:1 Log:1 KeyCard:1");
}

TEST_F(Life, InTheOrdinaryGameIsStillToBeginAfterTheSandbox) {
  Start();
  SaveSwitches::SandboxEnabled = true;
  EnterScene();
  Game().Load();
  Backpack()->Put(ThingType{"Plank"}, 3);
  Game().Save(true, "test");
  SaveSwitches::SandboxEnabled = false;
  EnterScene();
  Game().Load();
  EXPECT_EQ(Carried(), kStart);
}

}  // namespace life_test
