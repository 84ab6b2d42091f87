// The trader, his cellar, and the stores of the lake's machine: what changes before the player's eyes, and
// what is still so at the next visit.
#include <gmock/gmock.h>

#include "engine/scene/World.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/StorySignals.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/DiaryExecutor.hpp"
#include "game/story/FindMarkers.hpp"
#include "game/world/DropContainerManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace lamp_and_lake_test {

using namespace game;
using Kind = story::TypeDiaryExecutors;

struct LampAndLake : GameFixture {
  LampAndLake() {
    core::Lessons::TutorialDone = true;
    Start();
  }
  static void Start() {
    constexpr double kQuestsCome = 5;
    Enter("Game");
    Play(kQuestsCome);
  }
  static void Switch(Kind kind, bool isOn) { Get<story::DiaryExecutorSignal>().Fire(kind, isOn); }
  static void Go(bool inside, const char* bunker) {
    Get<core::BunkerStart>().Fire(inside, bunker);
    Play(2);
  }
  static engine::Object* Find(const char* name) { return engine::World::FindByName(name); }
  static bool IsThere(const char* name) {
    const engine::Object* const thing = Find(name);
    return thing && thing->IsActive();
  }
  static world::Container& Box(const char* name) {
    return *Get<world::DropContainerManager>().Get(*Find(name));
  }
  static void Empty(const char* name) {
    Box(name).ItemsToDrop->Clear(true);
    Get<core::CloseDropContainer>().Fire(Find(name), Box(name));
  }
};

TEST_F(LampAndLake, TheMachineGivesNewBoxesAndTakesOnlyEmptyOnes) {
  constexpr double kTheyRise = 6;
  Go(true, "LakeBunker");
  EXPECT_TRUE(IsThere("OldShelf") && IsThere("OldCupboard"));
  EXPECT_FALSE(IsThere("NewSafe"));
  Empty("OldShelf");
  Switch(Kind::LakeBunkerAddDrop, true);
  Play(kTheyRise);
  EXPECT_FALSE(IsThere("OldShelf"));
  EXPECT_TRUE(IsThere("OldCupboard"));
  ASSERT_TRUE(IsThere("NewSafe") && IsThere("NewArmoury") && IsThere("NewDrums"));
  EXPECT_FALSE(Box("NewArmoury").ItemsToDrop->IsEmpty());
  const glm::vec3 place = Find("NewSafe")->Position();
  Switch(Kind::LakeBunkerAddDrop, true);  // the quest of this switch ends long after the repair
  Play(2);
  EXPECT_EQ(Find("NewSafe")->Position(), place);

  Empty("NewSafe");  // the page in the safe is taken
  Switch(Kind::LakeBunkerAddDrop, false);
  EXPECT_TRUE(IsThere("NewSafe"));
  Start();
  Go(true, "LakeBunker");
  EXPECT_TRUE(IsThere("OldShelf") && IsThere("OldCupboard") && IsThere("NewArmoury"));
  ASSERT_TRUE(IsThere("NewSafe"));
  EXPECT_TRUE(Box("NewSafe").ItemsToDrop->IsEmpty());

  Go(false, "LakeBunker");
  engine::clock::Set(engine::clock::Utc() + 2 * engine::clock::kTicksPerDay);
  Go(true, "LakeBunker");
  ASSERT_TRUE(IsThere("NewSafe"));
  EXPECT_FALSE(Box("NewSafe").ItemsToDrop->IsEmpty());
}

TEST_F(LampAndLake, TheNewBoxesAreThereAlsoForWhomTheirPageReachedElsewhere) {
  Get<save::GameDataSaver>().Add("quest.end.LakePage");
  Go(true, "LakeBunker");
  EXPECT_TRUE(IsThere("NewSafe") && IsThere("NewArmoury") && IsThere("NewDrums"));
}

TEST_F(LampAndLake, WhoMendsTheCellarStandsOutsideAgain) {
  Go(true, "LakeBunker");
  Switch(Kind::TraderBunkerRepaired, true);
  Play(2);
  EXPECT_TRUE(Find("Way out"));  // of the lake's bunker
  Go(false, "LakeBunker");
  Go(true, "TraderBunker");
  ASSERT_TRUE(Find("Way out"));
  Switch(Kind::TraderBunkerRepaired, true);
  Play(2);
  EXPECT_FALSE(Find("Way out"));
}

TEST_F(LampAndLake, TheTraderSitsBelowUnlessHeStandsOutside) {
  const auto go = [](core::MapPoint place) {
    Get<map::StartPlace>().Fire(place, nullptr);
    Play(3);
  };
  const auto sits = [] {
    Go(true, "TraderNewBunker");
    const auto* const trader = Get<story::GetterForFindMarkers>().Get(Kind::TraderInBunker);
    const bool isThere = trader && trader->Owner().IsActive();
    Go(false, "TraderNewBunker");
    return isThere;
  };
  const core::MapPoint lighthouse{core::MapPointType::Island, 14};
  go(lighthouse);
  EXPECT_TRUE(sits());
  Get<core::StatisticsAdd>().Fire("quest.end.BunkerDiary38", 1);
  Get<core::StatisticsAdd>().Fire("quest.end.Chapter.Cargo", 1);
  Play(2);
  ASSERT_TRUE(IsThere("TraderCargo"));
  EXPECT_FALSE(sits());
  Get<core::StatisticsAdd>().Fire("quest.end.BunkerDiary39", 1);
  go({core::MapPointType::PlayerAnchor, 1});
  go(lighthouse);
  EXPECT_FALSE(IsThere("TraderCargo"));
  EXPECT_TRUE(sits());
}

}  // namespace lamp_and_lake_test
