// The first chapter: what knocks, where its card is, and who calls from below.
#include <gmock/gmock.h>

#include "engine/scene/World.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/BunkerStarter.hpp"
#include "game/story/FindMarkers.hpp"
#include "game/world/SpawningDropManagerForIsland.hpp"
#include "tests/startup/GameFixture.hpp"

namespace knocking_rock_test {

using namespace game;

// Plays the first chapter on its island and in Bunker1: coats that may hide the card, the
// knocking, and the calls of two radars. Happen fires a key and lets a moment pass, GoAshore lands
// on the island anew, and Search reports a coat as closed. Coats, Cards and Dots count afresh at
// each call, so their numbers can be compared before and after a step. Most tests check both that
// something begins and what ends it for good.
struct KnockingRock : GameFixture {
  using Coat = engine::Ref<world::DropContainerComponent>;

  KnockingRock() {
    constexpr double kQuestsCome = 5;
    core::Lessons::TutorialDone = true;
    Enter("Game");
    Play(kQuestsCome);
  }
  static void Happen(const std::string& key) {
    Get<core::StatisticsAdd>().Fire(key, 1);
    Play(0.1);
  }
  static void GoAshore() {
    // Goes home before the island, so that the island is left and set up again even if the player
    // already stands there.
    const int home = Get<map::PlayerPositionManager>().GetAnchor();
    for (const core::MapPoint& place :
         {core::MapPoint{core::MapPointType::PlayerAnchor, home}, {core::MapPointType::Island, 3}}) {
      Get<map::StartPlace>().Fire(place, nullptr);
      Play(3);
    }
  }
  static std::vector<Coat> Coats() {
    auto coats = Get<world::SpawningDropManagerForIsland>().GetAll("KeyCard");
    // Coats that were put away may still be listed, but inactive. Only those the player can see
    // are counted.
    std::erase_if(coats, [](const Coat& coat) { return !coat->Owner().IsActive(); });
    return coats;
  }
  static world::Container& In(const Coat& coat) {
    return *Get<world::DropContainerManager>().Get(coat->Owner());
  }
  static bool HasCard(const Coat& coat) { return In(coat).ItemsToDrop->Find("KeyCard"); }
  static long Cards() { return std::ranges::count_if(Coats(), HasCard); }
  static long Dots() {
    return std::ranges::count_if(Coats(), [](const Coat& coat) {
      // A coat may have no mark at all, or one without a dot, and neither counts.
      const hud::MarkData* const mark = Get<hud::SceneMarkerSystem>().Get(coat->Owner());
      return mark && mark->DotListen;
    });
  }
  // Only tells that the coat was closed and takes nothing out, so a card inside stays there.
  static void Search(const Coat& coat) { Get<core::CloseDropContainer>().Fire(&coat->Owner(), In(coat)); }
  static bool IsHeard(const char* name) {
    const engine::Object* const thing = engine::World::FindByName(name);
    return thing && thing->Find<engine::AudioSource>()->IsPlaying();
  }
};

TEST_F(KnockingRock, HidesItsCardInOneOfFourCoats) {
  GoAshore();
  EXPECT_EQ(Coats().size(), 4u);
  EXPECT_EQ(Cards(), 1);
  EXPECT_EQ(Dots(), 0);
  // Three of the four coats hold no card. They must not pass for boxes that the player has
  // emptied.
  EXPECT_EQ(Get<world::SpawningDropManagerForIsland>().CountBoxes().Emptied, 0);
  Happen("start.quest.BunkerDiary3");
  EXPECT_EQ(Dots(), 4);
  const auto coats = Coats();
  const Coat theOne = *std::ranges::find_if(coats, HasCard),
             other = *std::ranges::find_if_not(coats, HasCard);
  // The coat without the card loses its dot, so 4 become 3. The one with the card keeps its dot as
  // long as the card is in it.
  Search(other);
  EXPECT_EQ(Dots(), 3);
  Search(theOne);  // and leaves the card there
  EXPECT_EQ(Dots(), 3);

  GoAshore();  // all coats are new
  EXPECT_EQ(Cards(), 1);
  EXPECT_EQ(Dots(), 4);
  Get<core::AddItemGroup>().Fire({.Items = {{"KeyCard", 1}}});
  // Closing any one coat is enough now: the player has the card, so all four dots go out and not
  // just this one.
  Search(Coats().front());
  EXPECT_EQ(Dots(), 0);
  GoAshore();
  EXPECT_EQ(Dots(), 0);
  EXPECT_EQ(Cards(), 0);  // no second card for a player who has one

  // Something of the player's goes into one of the coats before the key clears them away. Coats
  // without such a thing vanish, so one of four remains.
  In(Coats().front()).FillStorage({{"Log", 1}});
  Happen("AllIn.Bunker1");
  EXPECT_EQ(Coats().size(), 1u);  // the coat in which the player keeps a log
  EXPECT_EQ(Cards(), 0);
}

TEST_F(KnockingRock, KnocksUntilTheCardIsFound) {
  GoAshore();
  EXPECT_FALSE(IsHeard("Bunker1"));
  Happen("start.quest.BunkerDiary2");
  EXPECT_TRUE(IsHeard("Bunker1"));
  // A new landing must not end the knocking. It takes the key for the collected card to do that.
  GoAshore();
  EXPECT_TRUE(IsHeard("Bunker1"));
  Happen("item.collect.KeyCard");
  EXPECT_FALSE(IsHeard("Bunker1"));
}

TEST_F(KnockingRock, IsCalledForByTheRadarOnlyWhileSomebodyWaits) {
  Get<construction::NewBuildProxyBuilder>().Build({.Uid = "Radar", .Position = {1.5f, 0.1f, 1.5f}});
  Play(0.1);
  const auto isHeard = [] {
    // Looked up at each call and checked for null, since no mark may be there. The sound hangs
    // somewhere below the marked object.
    const auto* const radar = Get<story::GetterForFindMarkers>().Get(story::TypeDiaryExecutors::PiPiRadar);
    return radar && radar->Owner().FindBelow<engine::AudioSource>()->IsPlaying();
  };
  const auto call = [] {
    Get<story::DiaryExecutorSignal>().Fire(story::TypeDiaryExecutors::PiPiRadar, true);
  };
  call();
  EXPECT_TRUE(isHeard());
  engine::Object& radar =
      Get<story::GetterForFindMarkers>().Get(story::TypeDiaryExecutors::PiPiRadar)->Owner();
  // Sound stops with the inactive object and has to begin again by itself once it is active,
  // without another signal.
  radar.SetActive(false);  // as while the radar is moved
  EXPECT_FALSE(isHeard());
  radar.SetActive(true);
  Play(0.1);
  EXPECT_TRUE(isHeard());
  // Once this quest is recorded as ended, even a signal that asks for the call has to leave the
  // radar silent.
  Get<save::GameDataSaver>().Add("quest.end.BunkerDiary5");
  call();
  EXPECT_FALSE(isHeard());
}

TEST_F(KnockingRock, CallsFromBelowUntilSomebodyAnswers) {
  const auto goIn = [] {
    Get<core::BunkerStart>().Fire(true, "Bunker1");
    Play(2);
  };
  const auto mark = [] {
    // "BunkerRadar" is dereferenced, so this may be asked only inside the bunker. The result is
    // null once the call was answered.
    return Get<hud::SceneMarkerSystem>().Get(*engine::World::FindByName("BunkerRadar")->At("Mark"));
  };
  Happen("start.quest.BunkerDiary5");
  goIn();
  EXPECT_TRUE(IsHeard("BunkerRadar"));
  ASSERT_TRUE(mark());
  // Clicking the mark is the answer: sound and mark both go. Leaving and coming back afterwards
  // shows that the answer is remembered and not lost with the room.
  mark()->OnClick();
  Play(0.1);
  EXPECT_FALSE(IsHeard("BunkerRadar"));
  EXPECT_FALSE(mark());
  Get<core::BunkerStart>().Fire(false, "Bunker1");
  Play(2);
  goIn();
  EXPECT_FALSE(IsHeard("BunkerRadar"));
  EXPECT_FALSE(mark());
}

}  // namespace knocking_rock_test
