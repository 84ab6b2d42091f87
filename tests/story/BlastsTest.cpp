// What is blown up or stolen in the story, and what everybody finds there afterwards.
#include <gmock/gmock.h>

#include <cmath>

#include "engine/graphics/Camera.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/Cutscene.hpp"
#include "game/story/DiaryExecutor.hpp"
#include "game/world/SpawningDropManagerForIsland.hpp"
#include "tests/startup/GameFixture.hpp"

namespace blasts_test {

using namespace game;
using engine::World;

struct Blasts : GameFixture {
  Blasts() {
    core::Lessons::TutorialDone = true;
    Start();
    Get<core::StatisticsHappened>().Listen(this, &Blasts::OnStatistics);
  }
  ~Blasts() override { engine::AnySignal::Forget(static_cast<Blasts*>(this), sizeof(Blasts)); }
  static void Start() {
    Enter("Game");
    Play(1);
  }
  void OnStatistics(std::string key, int) { told.push_back(key); }
  static void Happen(const std::string& key) { Get<core::StatisticsAdd>().Fire(key, 1); }
  static void Land(int island) {
    Get<map::StartPlace>().Fire({core::MapPointType::Island, island}, [] { Get<core::OnBackFull>().Fire(); });
    Play(2);
  }
  static std::string Seer() { return engine::Camera::Main()->Owner().Name(); }
  static bool IsThere(const char* name) {
    const engine::Object* const thing = World::FindByName(name);
    return thing && thing->IsActive();
  }

  std::vector<std::string> told;
};

/// How a cutscene ends.
struct Way {
  const char* Name;
  double After;  // seconds
  std::function<void()> Do;
};
struct Cutscenes : Blasts, testing::WithParamInterface<Way> {
  void Watch() const {
    Play(GetParam().After);
    ui::Do(GetParam().Do);
    Play(2);
  }
};

TEST_P(Cutscenes, LeaveTheContainerOpenAndThePlayerFree) {
  Land(13);
  EXPECT_TRUE(IsThere("Shut"));
  Happen("repair.Explosion");
  Play(0.1);
  EXPECT_EQ(Seer(), "Camera");
  Watch();
  EXPECT_EQ(Seer(), "Eyes");
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 1);
  EXPECT_EQ(std::ranges::count(told, "end.explosion"), 1);
  EXPECT_FALSE(IsThere("Shut"));
  EXPECT_TRUE(IsThere("Blown"));
}

TEST_P(Cutscenes, LeaveThePlayerWhereThePlaneWas) {
  const auto& jacket = Get<items::Items>().Get("LeatherJacket");
  Get<items::ContainersFactory>().Equipment()->Cells().at(1)->Set(&jacket, 1, 10);
  Happen("start.quest.BunkerDiary16");
  Land(8);
  EXPECT_TRUE(IsThere("ReadyPlane"));
  Happen("EnterArea.StartVideo");
  Play(1);
  EXPECT_EQ(Seer(), "Camera");
  EXPECT_TRUE(World::FindByName("Runner")->At("Look/Hips/Spine/LeatherJacket")->IsActive());
  EXPECT_FALSE(IsThere("ReadyPlane"));
  Watch();
  EXPECT_EQ(Seer(), "Eyes");
  EXPECT_EQ(std::ranges::count(told, "plane.video.showed"), 1);
  const glm::vec3 place =
      World::FindByName("Theft")->ToLocal(Get<player::MovementController>().GetPosition());
  EXPECT_NEAR(place.x, 2.9f, 0.2f);
  EXPECT_NEAR(place.z, -42.4f, 0.2f);
  Happen("quest.end.BunkerDiary16");
  EXPECT_FALSE(IsThere("SmallPlane") || IsThere("ReadyPlane"));
}

INSTANTIATE_TEST_SUITE_P(
    Story, Cutscenes,
    testing::Values(
        Way{"WhenTheyAreWatched", 11, nullptr},
        Way{"WhenTheyAreSkipped", 1,
            [] {
              for (int presses = 0; presses < 2; ++presses)
                World::Find<story::SkipWindow>()->Owner().At("Close")->Find<ui::UISimpleButton>()->Click();
            }},
        Way{"WhenTheyAreCutShort", 1, [] { Blasts::Get<core::OnBackFull>().Fire(); }}),
    [](const auto& info) { return std::string(info.param.Name); });

TEST_F(Blasts, HappenOnceInALife) {
  Land(13);
  Happen("repair.Explosion");
  Play(1);
  Start();  // the power has failed
  Land(13);
  EXPECT_TRUE(IsThere("Blown"));
  Happen("repair.Explosion");
  EXPECT_EQ(Seer(), "Eyes");
}

TEST_F(Blasts, TurnWhoHasMendedThePlaneToItOnce) {
  Land(8);
  const glm::vec3 plane = World::FindByName("SmallPlane")->At("Screw")->Position();
  for (const bool isSeen : {true, false}) {
    const glm::vec3 eyes = engine::Camera::Main()->Owner().Position();
    Get<core::PlayerLookAt>().Fire(2.0f * eyes - plane, 0);
    Play(0.5);
    Happen("repair.AirplaneBroken");
    Play(2);
    const glm::vec3 ahead = engine::Camera::Main()->Owner().Rotation() * glm::vec3(0, 0, 1);
    EXPECT_EQ(glm::dot(ahead, glm::normalize(plane - eyes)) > 0.9f, isSeen);
  }
}

TEST_F(Blasts, ShowTheTheftAgainToWhoHasMissedIt) {
  for (int times = 0; times < 2; ++times) {
    Happen("start.quest.BunkerDiary16");
    Land(8);
    Happen("EnterArea.StartVideo");
    Play(3);
    EXPECT_EQ(Seer(), "Camera");
    Start();  // the power has failed
  }
}

TEST_F(Blasts, AreFollowedByStrangersWhoKeepThePlayerWhileTheyAreThere) {
  using Kind = story::TypeDiaryExecutors;
  for (const auto& [kind, island] :
       {std::pair(Kind::BotGenerator, 13), std::pair(Kind::CreateBotsForPlane, 8)}) {
    const auto executors = Get<engine::Container>().GetAll<story::IDiaryExecutor>();
    const auto* const keeper = dynamic_cast<const story::IDiaryExecutorWithCheckEnable*>(
        *std::ranges::find(executors, kind, &story::IDiaryExecutor::Type));
    Get<story::DiaryExecutorSignal>().Fire(kind, true);
    for (int visits = 0; visits < 2; ++visits) {
      EXPECT_FALSE(keeper->IsEnable());
      Land(island);
      Get<ui::WindowsController>().CloseAllWindows();  // one of the strangers speaks first
      Play(2);
      EXPECT_TRUE(keeper->IsEnable());
      Get<map::StartPlace>().Fire({core::MapPointType::PlayerAnchor, 1}, nullptr);
      Play(2);
    }
    Land(island);
    Get<ui::WindowsController>().CloseAllWindows();
    Play(2);
    for (enemies::IEnemyManager* const each : Get<enemies::EnemyFabric>().GetManagers())
      if (each->GetModel().Index.Uid == "Bot") each->DoDamage(1000);
    Play(0.1);
    EXPECT_FALSE(keeper->IsEnable());
    EXPECT_EQ(std::ranges::count(std::exchange(told, {}), "kill.all.bots"), 1);
  }
}

TEST_F(Blasts, AreKnownToLivesThatHadNoLookStored) {
  auto& gameData = Get<save::GameDataSaver>();
  gameData.Add("repair.Explosion");
  gameData.Add("quest.end.BunkerDiary16");
  Start();
  Land(13);
  EXPECT_TRUE(IsThere("Blown"));
  Land(8);
  EXPECT_FALSE(IsThere("SmallPlane"));
  EXPECT_FALSE(IsThere("ReadyPlane"));
}

TEST_F(Blasts, BreakTheBridgeUntilItIsMended) {
  Land(9);
  EXPECT_TRUE(IsThere("Ready"));
  Happen("start.quest.BunkerDiary40");
  Happen("CloseNote.Cargo5.RaiderNote.Desc");
  Play(0.5);
  EXPECT_TRUE(IsThere("Ready"));  // the view first turns to the bridge
  Play(1);
  EXPECT_TRUE(IsThere("Broken"));
  EXPECT_FALSE(IsThere("Ready"));
  Get<save::GameDataSaver>().Add("repair.CargoBridge");
  EXPECT_TRUE(IsThere("Ready"));
  Happen("quest.end.BunkerDiary40");
  EXPECT_TRUE(IsThere("Ready"));
}

TEST_F(Blasts, AreSeenByWhoeverWouldRatherLeaveThanReadALetter) {
  constexpr int kInsists = 3;  // how often the player is asked to stay
  Land(9);
  Happen("quest.end.Chapter.Gorge");
  for (int times = 1; times <= kInsists; ++times) {
    Play(1);
    Get<core::OnBackFull>().Fire();  // closes the words that ask the player to stay
    Play(1);
    EXPECT_TRUE(IsThere("Ready")) << times;
    Happen("EnterArea.FarExplosion");
  }
  Play(0.5);
  EXPECT_TRUE(IsThere("Ready"));  // the view first turns to the bridge
  Play(1);
  EXPECT_TRUE(IsThere("Broken"));
  EXPECT_EQ(std::ranges::count(told, "quest.end.BunkerDiary40"), 0);
  Play(8);
  EXPECT_EQ(std::ranges::count(told, "Talk.BoomUnread.0.show"), 1);
}

TEST_F(Blasts, LeaveTheCargoAmongOtherThings) {
  Land(9);
  const auto box = [](const char* uid = "CargoBox") {
    const auto boxes = Get<world::SpawningDropManagerForIsland>().GetAll(uid);
    return Get<world::DropContainerManager>().Get(boxes.front()->Owner());
  };
  const size_t before = box()->GetItemsFromStorage().Items.size();
  for (int times = 0; times < 2; ++times)
    Get<story::DiaryExecutorSignal>().Fire(story::TypeDiaryExecutors::Cargo5Box, true);
  EXPECT_EQ(box()->GetItemsFromStorage().Items.size(), before + 1);
  EXPECT_TRUE(box()->ItemsToDrop->Find("Cargo5"));
  Get<core::AddItemGroup>().Fire({.Items = {{"Cargo5", 1}}});
  Get<map::StartPlace>().Fire({core::MapPointType::PlayerAnchor, 1}, nullptr);
  Play(2);
  Land(9);
  EXPECT_FALSE(box()->ItemsToDrop->Find("Cargo5"));  // the player carries the cargo already
  Land(13);
  const auto& crate = *box("DiaryCont")->ItemsToDrop;
  EXPECT_TRUE(crate.Find("Can"));
  crate.Cells().back()->Set(&Get<items::Items>().Get("Plank"), 1);
  Get<core::AddItemGroup>().Fire({.Items = {{"Can", 1}}});
  Get<core::StatisticsAdd>().Fire("island.arrived.1_13", 1);
  EXPECT_FALSE(crate.Find("Can"));
  EXPECT_TRUE(crate.Find("Plank"));  // what the player has left there
}

}  // namespace blasts_test
