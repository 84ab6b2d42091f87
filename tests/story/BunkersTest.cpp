// Bunkers: the guard, what lies there, and what is still there the next time.
#include <gmock/gmock.h>

#include "engine/scene/World.hpp"
#include "game/core/Lessons.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/player/PickablesManager.hpp"
#include "game/story/BunkerStarter.hpp"
#include "tests/startup/GameFixture.hpp"

namespace bunkers_test {

using namespace game;
using testing::Contains;
using testing::IsEmpty;

// Plays bunker visits in the running game and checks them by what a player would meet: guards,
// boxes, the player's position and the statistics keys that are fired. GoIn fires the repair key
// of Bunker1 and GoOut clicks the marker of "Way out", so the two have to alternate, while Start
// enters the scene anew to show what outlasts a reload. Keys gather in told, which no test clears,
// so a Contains check covers the whole test so far.
struct Bunkers : GameFixture {
  Bunkers() {
    core::Lessons::TutorialDone = true;
    Start();
    // Listening begins after the first Start, so told holds nothing from that entry. The one
    // registration serves later entries too: keys are expected in told after a second Start.
    Get<core::StatisticsHappened>().Listen(this, &Bunkers::OnStatistics);
  }
  // The signal was given a raw pointer to this object, so the listener has to go before the
  // fixture's memory does. Otherwise a later Fire would call into a destroyed object.
  ~Bunkers() override { engine::AnySignal::Forget(static_cast<Bunkers*>(this), sizeof(Bunkers)); }
  void Start() {
    Enter("Game");
    entrance = Get<player::MovementController>().GetPosition();
  }
  void OnStatistics(std::string key, int) { told.push_back(key); }
  void GoIn() {
    Get<core::StatisticsHappened>().Fire("repair.Bunker1", 1);
    Play(2);
  }
  void GoOut() {
    // Works only from inside: the result of FindByName is dereferenced, and "Way out" can't be
    // found once the player has left.
    Get<hud::SceneMarkerSystem>().Get(*engine::World::FindByName("Way out"))->OnClick();
    Play(2);
  }
  static std::vector<enemies::IEnemyManager*> Guards() {
    auto all = Get<enemies::EnemyFabric>().GetManagers();
    // Filters a local copy of the list, leaving the factory's own untouched. Managers of other
    // enemies would spoil the counts.
    std::erase_if(all, [](const auto* each) { return each->GetModel().Index.Uid != "Bot"; });
    return all;
  }
  static std::shared_ptr<world::Container> Box(const char* name) {
    // The named object has to exist, but its container may not: an empty pointer is what the tests
    // expect for "ToolBox" while the guard lives.
    return Get<world::DropContainerManager>().Get(*engine::World::FindByName(name));
  }

  glm::vec3 entrance{0};
  std::vector<std::string> told;
};

TEST_F(Bunkers, HideTheirThingsUntilTheGuardIsBeaten) {
  GoIn();
  EXPECT_THAT(told, Contains("enter.bunker.Bunker1"));
  EXPECT_GT(Get<player::MovementController>().GetPosition().y, 90);
  ASSERT_EQ(Guards().size(), 1u);
  // Remembered to show that leaving and entering the scene again brings back the same guard, not
  // another choice.
  const std::string name = Guards().front()->GetModel().Name;
  EXPECT_FALSE(Box("ToolBox"));

  GoOut();
  EXPECT_THAT(told, Contains("exit.from.bunker"));
  EXPECT_LT(glm::distance(Get<player::MovementController>().GetPosition(), entrance), 0.5f);
  EXPECT_THAT(Guards(), IsEmpty());
  EXPECT_FALSE(engine::World::FindByName("Way out"));

  Start();
  GoIn();
  ASSERT_EQ(Guards().size(), 1u);
  EXPECT_EQ(Guards().front()->GetModel().Name, name);
  // One blow that is meant to kill. The short Play after it lets the death be told and the boxes
  // be filled before they are looked at.
  Guards().front()->DoDamage(1000);
  Play(0.1);
  EXPECT_THAT(told, Contains("kill.all.bunker.bots"));
  ASSERT_TRUE(Box("ToolBox"));
  EXPECT_FALSE(Box("ToolBox")->ItemsToDrop->IsEmpty());
}

/// The player counts as inside only behind the door. Otherwise the things of a player who dies on the way
/// would lie where nobody can go.
TEST_F(Bunkers, BeginAndEndBehindTheDoor) {
  const auto isInside = [] { return Get<map::PlayerPositionManager>().InBunker; };
  Get<core::StatisticsHappened>().Fire("repair.Bunker1", 1);
  // Going in takes time: 0.1 seconds after the key the player is still outside, and two seconds
  // later inside. Leaving is checked in the same way.
  Play(0.1);
  EXPECT_FALSE(isInside());
  Play(2);
  EXPECT_TRUE(isInside());
  Get<hud::SceneMarkerSystem>().Get(*engine::World::FindByName("Way out"))->OnClick();
  Play(0.1);
  EXPECT_TRUE(isInside());
  Play(2);
  EXPECT_FALSE(isInside());
}

/// It is enough to walk into the door, since a player who flees from the guard has no hand free.
TEST_F(Bunkers, AreLeftThroughTheirDoorUnlessSomebodyHasAWordThere) {
  const auto isInside = [] { return Get<map::PlayerPositionManager>().InBunker; };
  const auto goToDoor = [&] {
    constexpr glm::vec3 kBefore(0, 1, 0.6f);
    const glm::vec3 door = engine::World::FindByName("Way out")->Position();
    // Walks in two steps, from 1.2 to 0.6 in front of the door, with a moment between them, so
    // that the player approaches the door instead of just appearing beside it.
    Get<player::MovementController>().SetPosition(door + kBefore + glm::vec3(0, 0, 0.6f));
    Play(0.2);
    Get<player::MovementController>().SetPosition(door + kBefore);
    Play(2);
  };
  for (const std::string bunker : {"Bunker1", "TraderBunker", "LakeBunker", "TraderNewBunker"}) {
    SCOPED_TRACE(bunker);
    Get<core::BunkerStart>().Fire(true, bunker);
    Play(3);
    EXPECT_TRUE(isInside());
    goToDoor();
    EXPECT_FALSE(isInside());
  }
  Get<core::BunkerStart>().Fire(true, "TraderNewBunker");
  Play(3);
  // The object is inactive at first, so an ordinary search would miss it. While it is active,
  // neither walking into the door nor clicking its marker lets the player out.
  engine::World::FindByName("TalkTraderStop", engine::Search::InactiveToo)->SetActive(true);
  goToDoor();
  GoOut();
  EXPECT_TRUE(isInside());
  EXPECT_THAT(told, Contains("Stop.Talk.Trader"));
}

TEST_F(Bunkers, KeepWhatWasTakenUntilTheyFillAgain) {
  GoIn();
  Guards().front()->DoDamage(1000);
  Play(0.1);
  engine::Object& box = *engine::World::FindByName("ToolBox");
  // The guard has to be dead by now, since there is no container before that. The box is emptied
  // first and then reported as closed, as if the player had taken everything.
  Box("ToolBox")->ItemsToDrop->Clear(true);
  Get<core::CloseDropContainer>().Fire(&box, *Box("ToolBox"));
  GoOut();
  EXPECT_THAT(Guards(), IsEmpty());

  Start();
  GoIn();
  EXPECT_THAT(Guards(), IsEmpty());
  EXPECT_TRUE(Box("ToolBox")->ItemsToDrop->IsEmpty());
  // The other box was never opened, so being empty is remembered for each box and not for the
  // bunker as a whole.
  EXPECT_FALSE(Box("CampBox")->ItemsToDrop->IsEmpty());
  GoOut();

  constexpr engine::clock::Ticks kHour = 3600 * engine::clock::kTicksPerSecond;
  engine::clock::Set(engine::clock::Utc() - 30 * 24 * kHour);  // the clock was a month ahead
  Start();
  // The clock now stands 720 - 13 = 707 hours before the first visit. A wait counted from that
  // visit would be far from over, yet the box has to be full again 13 hours after the Start that
  // met the earlier clock. The guard stays away all the same.
  engine::clock::Set(engine::clock::Utc() + 13 * kHour);
  GoIn();
  EXPECT_THAT(Guards(), IsEmpty());
  EXPECT_FALSE(Box("ToolBox")->ItemsToDrop->IsEmpty());
}

/// The page counts as taken only once it is in the diary, even if the save lists it as taken.
TEST_F(Bunkers, ThePageOnTheBenchLiesThereUntilTheDiaryHasIt) {
  Get<core::IDataService>().SetString("bunker.once.pickable.key", R"({"List": ["BunkerDiary.1"]})");
  Get<core::StatisticsAdd>().Fire("quest.end.PreEndTutorial", 1);  // letters wait in bottles, too
  // Each call makes a whole visit, so the bunker decides afresh whether to lay the page out. The
  // search has to come before GoOut, while the inside still exists.
  const auto lies = [&] {
    GoIn();
    const bool isThere = engine::World::FindByName("BunkerDiary 1");
    GoOut();
    return isThere;
  };
  EXPECT_TRUE(lies());
  // A page from another source enters the diary first, and the one on the bench has to stay.
  Get<player::PickablesManager>().Take("MessageBottle", false);
  EXPECT_THAT(told, Contains("record.get.Letters.TwoOfThree"));
  EXPECT_TRUE(lies());
  Get<player::PickablesManager>().Take("BunkerDiary", false);
  EXPECT_THAT(told, Contains("record.get.Bunker.Page"));
  EXPECT_FALSE(lies());
}

TEST_F(Bunkers, AreGoneWhenThePlayerSailsHome) {
  const auto go = [](core::MapPoint place) {
    Get<map::StartPlace>().Fire(place, nullptr);
    Play(2);
  };
  go({core::MapPointType::Island, 3});
  GoIn();
  EXPECT_FALSE(engine::TheEnvironment().Fog);
  // There is no GoOut before this: starting another place must itself remove the bunker and
  // restore fog and height.
  go({core::MapPointType::PlayerAnchor, 1});
  EXPECT_FALSE(engine::World::FindByName("Way out"));
  EXPECT_TRUE(engine::TheEnvironment().Fog);                        // daylight again
  EXPECT_LT(Get<player::MovementController>().GetPosition().y, 2);  // and a deck under the feet
}

}  // namespace bunkers_test
