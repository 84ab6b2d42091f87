// Who keeps the player on an island, and how the story lets go of him.
#include <gmock/gmock.h>

#include "engine/scene/World.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/StorySignals.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/items/HintStatus.hpp"
#include "game/map/BackToMapPopup.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/player/MovementController.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/IDiaryExecutor.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowsController.hpp"
#include "tests/startup/GameFixture.hpp"

namespace leaving_test {

using namespace game;
using Kind = story::TypeDiaryExecutors;

struct Leaving : GameFixture {
  Leaving() {
    Enter("Game");
    Play(3);
  }
  static void GoTo(int island) {
    Get<map::StartPlace>().Fire({core::MapPointType::Island, island}, nullptr);
    Play(2);
  }
  static void Switch(Kind executor, bool isOn) {
    Get<story::DiaryExecutorSignal>().Fire(executor, isOn);
    Play(0.1);
  }
  static bool IsOpen(const std::string& window) {
    const engine::Object* const view = engine::World::FindByName(window + "(Clone)");
    return view && view->IsActive();
  }
  static bool MayLeave() {
    Get<ui::WindowsController>().CloseAllWindows();
    Play(1);
    Get<core::GoHomeDove>().Fire();
    Play(1);
    return IsOpen("BackToMapPopup");
  }
};

TEST_F(Leaving, HasToWaitWhileSomebodyExpectsThePlayer) {
  const struct {
    int Island;
    Kind By;
    const char* Told;
  } kCases[] = {{13, Kind::BotGenerator, "Talk.KeeperExit.0.show"},
                {11, Kind::HangarNote, "Talk.QueenExit.0.show"},
                {9, Kind::FarExplosion, "Talk.RaiderExit.0.show"},
                {8, Kind::PlaneIslandNewspaper, "Talk.PaperExit.0.show"}};
  for (const auto& [island, by, told] : kCases) {
    GoTo(island);
    Switch(by, true);
    Play(4);  // the keeper has something to say himself
    EXPECT_FALSE(MayLeave()) << told;
    EXPECT_EQ(Counted(told), 1) << told;
    Switch(by, false);
    EXPECT_TRUE(MayLeave()) << told << " is over";
  }
  Switch(Kind::FarExplosion, true);
  EXPECT_TRUE(MayLeave()) << "another island";
}

TEST_F(Leaving, BeginsNeitherInABunkerNorOnTheDoveOfStrangers) {
  GoTo(6);
  for (const bool isInside : {true, false}) {
    Get<core::BunkerStart>().Fire(isInside, "LakeBunker");
    Play(2);
    EXPECT_EQ(MayLeave(), !isInside);
  }
  Get<map::PlayerPositionManager>().VisitRemoteDove(1);
  EXPECT_FALSE(MayLeave());
}

TEST_F(Leaving, IsHinderedByNobodyWhoIsNotThere) {
  const auto isHinted = [] {
    const auto hints = engine::World::FindAll<items::HintStatusComponent>();
    const auto hint = std::ranges::find(hints, "NoMap", &items::HintStatusComponent::Uid);
    return hint != hints.end() && (*hint)->IShowNow;
  };
  Switch(Kind::CreateBotsForPlane, true);
  GoTo(8);
  for (int escapes = 0; escapes < 3; ++escapes) {
    EXPECT_FALSE(MayLeave());
    EXPECT_TRUE(isHinted());
  }
  EXPECT_TRUE(MayLeave()) << "who insists";
  EXPECT_FALSE(MayLeave()) << "and has stayed";
  Get<enemies::EnemyFabric>().DestroyAllEnemies();
  EXPECT_TRUE(MayLeave());
}

struct Ashore {
  void Hear(bool isAshore, const core::Index& island) { told.emplace_back(isAshore, island.Island); }
  std::vector<std::pair<bool, int>> told;
};

TEST_F(Leaving, NeedsNoVoyageWhoIsTakenHome) {
  Ashore ear;
  Get<core::PlayerOnIsland>().Listen(&ear, &Ashore::Hear);
  GoTo(13);
  Get<map::BackToDovePopupManager>().OnReturn();
  Play(3);
  EXPECT_TRUE(Get<map::PlayerPositionManager>().IsPlayerOnDove());
  EXPECT_THAT(ear.told, testing::ElementsAre(std::pair(true, 13), std::pair(false, 13)));
  Get<core::PlayerOnIsland>().Leave(&ear, &Ashore::Hear);
}

struct LastWord : Leaving {
  LastWord() { Get<save::GameDataSaver>().Add("quest.end.BunkerDiary47"); }
  static void Happen(const std::string& key) {
    Get<core::StatisticsInc>().Fire(key);
    Play(5);
  }
  static void Press(const std::string& button) {
    engine::World::FindByName("Story(Clone)")
        ->At("Main/Panel/Buttons/" + button)
        ->Find<ui::UISimpleButton>()
        ->Click();
    Play(1);
  }
};

TEST_F(LastWord, IsFollowedByFourPicturesAndGoodNightOnce) {
  Happen("Talk.LastWord.done");
  ASSERT_TRUE(IsOpen("Story"));
  for (int pictures = 1; pictures < 4; ++pictures) Press("Next");
  EXPECT_FALSE(IsOpen("StoryEndWindow"));
  Press("Continue");
  EXPECT_TRUE(IsOpen("StoryEndWindow"));
  Get<core::OnBack>().Fire();
  Play(1);
  Happen("home.arrived");
  EXPECT_FALSE(IsOpen("Story"));
}

TEST_F(LastWord, IsSaidOnTheWayHomeToWhomItWasCutOff) {
  Happen("home.arrived");
  EXPECT_EQ(Counted("Talk.LastWord.0.show"), 1);
  EXPECT_FALSE(IsOpen("Story"));
  Get<core::OnBack>().Fire();
  Play(3);
  EXPECT_TRUE(IsOpen("Story"));
  Enter("Game");  // the power fails between the pictures
  Play(3);
  Happen("home.arrived");
  EXPECT_TRUE(IsOpen("Story"));
}

TEST_F(LastWord, IsFollowedByCallsThatRingUntilTheyAreTaken) {
  constexpr double kRings = 20;  // seconds
  const auto ring = [](const std::string& heard) {
    for (int starts = 0; starts < 2; ++starts) {
      Enter("Game");  // the power fails during the call
      Play(kRings);
      EXPECT_TRUE(IsOpen("DialogWindow")) << heard << starts;
    }
    Get<core::OnBack>().Fire();
    Play(3);
    EXPECT_EQ(Counted(heard), 1);
    Enter("Game");
    Play(kRings);
    EXPECT_FALSE(IsOpen("DialogWindow")) << heard;
  };
  Happen("Story.Weather.done");
  EXPECT_TRUE(IsOpen("StoryEndWindow"));
  ring("Talk.Quiet.done");
  Happen("quest.end.Chapter.Edge");
  ring("Talk.Edge.done");
}

TEST_F(Leaving, IsOfferedAlsoInThePipeAndEachTime) {
  GoTo(3);
  Switch(Kind::WaterExit, true);
  const engine::Object* const pipe = engine::World::FindByName("WaterExit");
  for (int times = 0; times < 2; ++times) {
    ASSERT_TRUE(pipe && pipe->IsActive());
    for (const glm::vec3 step : {glm::vec3(-9, 2, 0), glm::vec3(0, 1, 0)}) {
      Get<player::MovementController>().SetPosition(pipe->Position() + step);
      Play(0.5);
    }
    Play(1);
    EXPECT_TRUE(IsOpen("BackToMapPopup"));
    Get<ui::WindowsController>().CloseAllWindows();
    Play(1);
  }
}

}  // namespace leaving_test
