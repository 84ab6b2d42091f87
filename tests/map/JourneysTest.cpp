// Journeys over the map take their time, and end where they should, whatever happens meanwhile.
#include <gmock/gmock.h>

#include <limits>

#include "engine/input/Input.hpp"
#include "game/core/SettingsPrefs.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/AnchorRequired.hpp"
#include "game/map/AvailablePlacesManager.hpp"
#include "game/map/IslandUnlocks.hpp"
#include "game/map/JourneyManager.hpp"
#include "game/map/MapComplexManager.hpp"
#include "game/map/PathController.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/map/SwimWindows.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestsNewManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/shop/MailManager.hpp"
#include "game/story/DiaryExecutor.hpp"
#include "game/ui/WindowsController.hpp"
#include "tests/startup/GameFixture.hpp"

namespace journeys_test {

using namespace game;
using core::MapPointType, core::PositionType, engine::clock::kTicksPerSecond;
using testing::ElementsAre;

struct Journeys : GameFixture {
  Journeys() { Enter("Game"); }

  static core::PositionType Where() { return Get<map::PlayerPositionManager>().GetState(); }
  /// Seconds until the player arrives, or 0.
  static double Left() {
    // There is no path when no journey is under way. A FinishTime already past would give a
    // negative number.
    const map::PathData* const path = Get<map::PathController>().GetPath(map::PathOwner::Player);
    return path ? double(path->FinishTime - Now()) / kTicksPerSecond : 0;
  }
  static core::Ticks Now() { return Get<core::BaseTimeProvider>().GetTicks(); }
  // Plays no frames, so the game learns of the new time with the next Enter or Play. A negative
  // number turns the clock back.
  static void TurnClock(double seconds) {
    engine::clock::Set(engine::clock::Utc() + core::Ticks(seconds * kTicksPerSecond));
  }
  static void Sail(int island, bool isSpeedUp = false) {
    // The journey begins where the dove lies, not where the player stands.
    const core::MapPoint home = Get<map::PlayerPositionManager>().PlayerPosition().Dove.Point;
    Get<map::CreatePath>().Fire(map::PathOwner::Player, home, {MapPointType::Island, island}, isSpeedUp);
  }
};

TEST_F(GameFixture, IslandsOpenWithALevelAndABoat) {
  std::string table = "Island\tNeedPlayerLevel\tRequirements\n1\t0\n2\t3\tBoat:1:true\n";
  // The count takes in the heading, so the last island has the number rows - 1. With 20 islands
  // there are 21 line ends, and the loop below stops after 20.
  const auto rows =
      std::ranges::count(*engine::files::Read(engine::files::Authored("tables/islands.tsv")), '\n');
  for (int island = 3; island < rows; ++island) table += std::to_string(island) + "\t9\tBoat:1:true\n";
  Write("tables/islands.tsv", table);
  Enter("Game");
  const auto names = [] { return Get<map::IslandUnlocks>().GetNames(); };
  EXPECT_THAT(names().Open, ElementsAre("First Footprint"));
  EXPECT_THAT(names().Next, ElementsAre("Turtle Back"));
  EXPECT_THAT(names().Needs, ElementsAre("Level 3", "Rowing Boat"));
  Get<progression::ExpirienceManager>().SetPlayerLevel(3);
  EXPECT_THAT(names().Needs, ElementsAre("Rowing Boat"));
  Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Put({"Boat"}, 1);
  EXPECT_THAT(names().Open, ElementsAre("First Footprint", "Turtle Back"));
  // The later islands ask for the boat too, but the player has it by now, so the level alone is
  // still named.
  EXPECT_THAT(names().Needs, ElementsAre("Level 9"));
}

TEST_F(GameFixture, PlacesOfTheMapCanEndWithTheStory) {
  std::string table = *engine::files::Read(engine::files::Authored("tables/map-points.tsv"));
  // Puts a cell right behind the first place where the text occurs. One goes into the heading and
  // one into a row, both behind the column Event, which keeps the two in line.
  const auto add = [&](const std::string& after, const std::string& cell) {
    table.insert(table.find(after) + after.size(), "\t" + cell);
  };
  add("\tEvent", "Until");
  add("quest.end.BunkerDiary38", "gorge.sunk");
  Write("tables/map-points.tsv", table);
  Enter("Game");
  const core::MapPoint gorge{MapPointType::Island, 9};
  const auto isMarked = [&] {
    Get<ui::WindowsController>().Window<map::MapComplexManager>().Fire();
    Play(0.1);
    const map::UIPin* const pin = engine::World::Find<map::PinPanel>()->Marker(gorge);
    Get<ui::WindowsController>().CloseAllWindows();
    Play(0.1);
    // The map is closed by now, so the pin is asked for its own state and not for that of the
    // window around it.
    return pin && pin->Owner().IsActiveItself();
  };
  // The first mark opens the place and the second ends it. The first is still set at the end, so
  // the mark under Until has to win.
  Get<save::GameDataSaver>().Add("quest.end.BunkerDiary38");
  EXPECT_TRUE(isMarked());
  Get<save::GameDataSaver>().Add("gorge.sunk");
  EXPECT_FALSE(isMarked());
  EXPECT_FALSE(Get<map::JourneyManager>().IsIslandAvailable({1, 9}));
}

TEST_F(Journeys, BeginWithATapAlsoOnASlowMachine) {
  Play(0.5);
  Get<ui::WindowsController>().Window<map::MapComplexManager>().Fire();
  Play(2);
  const auto& map = Get<map::MapIslandGenerator>();
  // The finger works in screen coordinates, so the island's place is taken from the camera once
  // the map is open.
  const glm::vec2 island = map.View().GetCamera()->ToScreen(
      map.GetPosition({MapPointType::Island, 1}, map::PlacementType::Center));
  // The finger is down for 0.1 seconds a frame: 4 frames make 0.4, too long for a tap, while 2
  // make 0.2 and open one more window.
  const auto windowsAfter = [&](int frames) {  // for which the finger is down
    engine::Input::PressFinger(0, island, true);
    for (; frames > 0; --frames) engine::RunFrame(0.1);
    engine::Input::PressFinger(0, island, false);
    engine::RunFrame(0.1);
    return Get<ui::WindowsController>().OpenWindows();
  };
  EXPECT_EQ(windowsAfter(4), 2) << "a long press is no tap";
  EXPECT_EQ(windowsAfter(2), 3);
}

TEST_F(Journeys, GoOnWhileTheGameIsClosed) {
  Sail(2);
  EXPECT_EQ(Where(), PositionType::InMove);
  const double whole = Left();
  // With a much shorter journey the tolerance of 0.1 seconds below would prove little.
  ASSERT_GT(whole, 10);
  TurnClock(whole / 2);
  Enter("Game");
  EXPECT_NEAR(Left(), whole / 2, 0.1);
  EXPECT_EQ(Where(), PositionType::InMove);
  // Half of the way was left, so this goes past the end by another half. The journey has to be
  // finished by the next start, though no frame ran when it ended.
  TurnClock(whole);
  Enter("Game");
  Play(0.1);
  EXPECT_EQ(Where(), PositionType::Island);
  EXPECT_EQ(Get<map::PlayerPositionManager>().PlayerPosition().Kelvar.Point.Id, 2);
}

/// The third island is that of the bunker, where the story goes on.
TEST_F(Journeys, AreCalledForByTheRadarUntilThePlayerLooksAtTheMap) {
  Play(0.1);
  Get<quests::QuestAwake>().Fire("BunkerDiary2");
  const auto isCalling = [] {
    return std::ranges::count(Get<story::DiaryExecutor>().Enabled(), story::TypeDiaryExecutors::PiPiRadar) >
           0;
  };
  const auto openMap = [] { Get<ui::WindowsController>().Window<map::MapComplexManager>().Fire(); };
  // The radar is not calling yet, and a look at the map now must not use up the call that follows.
  openMap();
  EXPECT_FALSE(isCalling());
  // GetEnter hands out a function, and the second pair of brackets calls it. This is the step
  // after which the radar calls.
  Get<map::MapPanelManager>().GetEnter()();
  EXPECT_TRUE(isCalling());
  core::Lessons::IslandQuest = 8;  // another errand has begun since
  openMap();
  EXPECT_FALSE(isCalling());
}

TEST_F(Journeys, OfTheStoryStayOnTheMapBesideThoseOfErrands) {
  Play(0.1);
  core::Lessons::TutorialDone = true;
  Get<quests::QuestAwake>().Fire("BunkerDiary2");
  Get<quests::QuestAwake>().Fire("Swim.Village");
  const auto signs = [] {
    Get<ui::WindowsController>().CloseAllWindows();
    Get<ui::WindowsController>().Window<map::MapComplexManager>().Fire();
    Play(0.1);
    std::vector<std::string> shown;
    // A hidden sign adds nothing to the list, so the checks below also prove that both are shown,
    // the errand's before the story's.
    for (const char* const sign : {"Pins/Selected", "Pins/Story"})
      if (const engine::Object* const each = Get<map::MapComplexView>().Owner().At(sign); each->IsActive())
        shown.push_back(each->At("Label")->Find<engine::Label>()->GetText());
    return shown;
  };
  EXPECT_THAT(signs(), ElementsAre("SMOKELESS VILLAGE", "KNOCKING ROCK"));
  quests::QuestsNewManager::ShowIslandNow = 5;  // as the button "Show me" does
  EXPECT_THAT(signs(), ElementsAre("BROWN HAT", "KNOCKING ROCK"));
  // The island to be shown had taken the errand's place on the sign, and a click gives it back.
  Get<map::MapComplexView>().Pins().SelectedIsland().Button().Click();
  EXPECT_THAT(signs(), ElementsAre("SMOKELESS VILLAGE", "KNOCKING ROCK"));
}

TEST_F(Journeys, OfTheDoveAskForThingsThatThereAre) {
  const auto& required = Get<map::AnchorRequired>();
  for (const map::ModelIsland& place : Get<map::IslandsSystem>().Points())
    if (place.Point == MapPointType::PlayerAnchor)
      EXPECT_TRUE(Get<items::Items>().Contains(required.GetRequirements(place.Id)->Uid)) << place.Id;
  // An anchor without an entry of its own asks for the same as the first one, so an unknown number
  // still has an answer.
  EXPECT_EQ(required.GetRequirements(99), required.GetRequirements(1));
}

TEST_F(Journeys, OfTheDoveOpenAnchorsAndRegions) {
  const auto& islands = Get<map::IslandsSystem>();
  EXPECT_THAT(islands.GetAnchorsFromRegion(2), testing::UnorderedElementsAre(3, 4));
  EXPECT_EQ(islands.GetRegion(4), 2);

  // Fetched anew on each call, since Enter below starts the game again.
  const auto places = []() -> map::AvailablePlaces& { return Get<map::AvailablePlacesManager>().Places(); };
  EXPECT_THAT(places().GetOpenRegions(), ElementsAre(1));
  places().AddAnchor({3, true});
  places().AddAnchor({3, false});  // anchor 3 is there already
  EXPECT_THAT(places().GetAvailableAnchors(), ElementsAre(1, 3));
  EXPECT_THAT(places().GetVisitedAnchors(), ElementsAre(1));
  // Anchor 3 lies in region 2, and it can't be visited while that region is closed, although it is
  // available already.
  EXPECT_FALSE(places().VisitAnchor(3, 2));
  places().SetRegionOpen(2);
  EXPECT_TRUE(places().VisitAnchor(3, 2));
  Get<map::AvailablePlacesManager>().Save();
  Enter("Game");
  EXPECT_THAT(places().GetOpenRegions(), ElementsAre(1, 2));
  // Anchors and regions keep separate counts, and both outlive the restart.
  EXPECT_EQ(places().GetAnchor(3)->VisitCount(), 2);
  EXPECT_EQ(places().GetRegion(2)->VisitCount(), 1);
}

TEST_F(Journeys, TakeTheDoveToAnotherAnchorWithWhoeverIsAboard) {
  const core::MapPoint home{MapPointType::PlayerAnchor, 1}, next{MapPointType::PlayerAnchor, 2};
  Get<map::CreatePath>().Fire(map::PathOwner::PlayerDove, home, next, false);
  EXPECT_EQ(Where(), PositionType::InMove);
  TurnClock(600);
  // The second start must find the same as the first: arriving does not finish the journey, so the
  // map opens once more, as the two windows show.
  for (int start = 0; start < 2; ++start) {  // the map opens until the player has stepped aboard
    Enter("Game");
    Play(1);
    EXPECT_EQ(Where(), PositionType::Anchor);
    EXPECT_EQ(Get<map::PlayerPositionManager>().GetAnchor(), 2);
    EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 2);
  }
  const auto arrivals = [] { return Counted("home.arrived"); };
  const int before = arrivals();
  for (const double seconds : {0.2, 2.0}) {  // the game first ends while the screen still grows dark
    Get<map::StartPlace>().Fire(next, nullptr);
    Play(seconds);
    Enter("Game");
    Play(1);
  }
  // Both tries together count as one arrival, although the first was cut short. With one window
  // instead of two, the map no longer opens by itself.
  EXPECT_EQ(arrivals(), before + 1);
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 1);
}

TEST_F(Journeys, EndAtHomeAlsoWhileTheMapCannotBeHad) {
  Get<map::PathDone>().Fire(map::PathOwner::Player, {MapPointType::PlayerAnchor, 1});
  // With the network gone, the way home has to end without the map.
  Get<engine::Http>().SetReachability(engine::Reachability::None);
  Enter("Game");
  Play(3);
  EXPECT_TRUE(Get<map::PlayerPositionManager>().IsAtHome());
}

TEST_F(Journeys, EndForErrandsWhenThePlayerWakesUpAtHome) {
  const auto arrivals = [] { return Counted("home.arrived"); };
  // The death is written into the save and the game is started on it, so waking up at home goes
  // through the ordinary start.
  const auto die = [] {
    save::PlayerJson& player = *Get<save::SaveGameManager>().GetPlayer();
    player.IsDie = true;
    player.RespawnType = save::RespawnType::Free;
    Get<save::SaveGameManager>().Save(false, "test");
    Enter("Game");
  };
  // The player has to be away first, since an arrival counts for one who had left.
  Get<map::PlayerPositionManager>().VisitIsland({1, 2});
  const int before = arrivals();
  die();
  EXPECT_EQ(Where(), PositionType::Anchor);
  EXPECT_EQ(arrivals(), before) << "nobody would hear it yet";
  // The arrival was still owed when the last run was cut off. It must have been kept, to be told
  // in this run, and once.
  Enter("Game");  // as after a crash
  Play(5);
  EXPECT_EQ(arrivals(), before + 1);
  die();
  Play(5);
  EXPECT_EQ(arrivals(), before + 1) << "nobody had left";
}

TEST_F(Journeys, LeadOnlyToIslandsThatTheStoryHasToldOf) {
  const core::Index gorge{1, 9};
  // The journeys and the map answer separately whether an island is known, and both have to change
  // with the same mark.
  EXPECT_FALSE(Get<map::JourneyManager>().IsIslandAvailable(gorge));
  EXPECT_FALSE(Get<map::MapIslandGenerator>().IsKnown({MapPointType::Island, gorge.Island}));
  Get<map::JourneyManager>().TryVisitIsland(gorge);
  Play(2);
  EXPECT_EQ(Where(), PositionType::Anchor);
  Get<save::GameDataSaver>().Add("quest.end.BunkerDiary38");
  EXPECT_TRUE(Get<map::JourneyManager>().IsIslandAvailable(gorge));
  EXPECT_TRUE(Get<map::MapIslandGenerator>().IsKnown({MapPointType::Island, gorge.Island}));
  Get<map::JourneyManager>().TryVisitIsland(gorge);
  Play(2);
  EXPECT_EQ(Where(), PositionType::Island);
}

TEST_F(Journeys, AreOfferedWithAPictureOfTheIsland) {
  map::SwimIslandValue journey;
  journey.Island = {1, 2};
  Get<ui::WindowsController>().Window<map::SwimIslandManager, map::SwimIslandValue>().Fire(journey);
  const auto images = engine::World::Find<map::SwimIslandView>()->Owner().FindAllBelow<engine::Image>();
  EXPECT_TRUE(std::ranges::any_of(
      images, [](const auto* image) { return image->Sprite && image->Sprite->name == "Sandbank"; }));
}

TEST_F(Journeys, ShowMailThatComesWhileTheMapIsOpen) {
  Get<ui::WindowsController>().Window<map::MapComplexManager>().Fire();
  Play(0.1);
  const auto* const mark =
      engine::World::Find<map::UIMapStatusBar>()->Owner().FindBelow<shop::RedMarkerShop>();
  // The label is inactive while there is no mail, so the search has to take in inactive objects.
  const auto* const count = mark->Owner().FindBelow<engine::Label>(engine::Search::InactiveToo);
  EXPECT_FALSE(count->Owner().IsActive());
  // One message with two ropes: the mark counts messages and shows 1.
  Get<shop::MailManager>().PutMessage({"Rope", 2});
  Play(0.1);
  EXPECT_TRUE(count->Owner().IsActive());
  EXPECT_EQ(count->GetText(), "1");
}

TEST_F(Journeys, HurryForEnergyAndNeverGrowLongerByTheClock) {
  const auto& energy = *Get<player::ICharacteristicManager>().GetCharacteristic("Energy");
  Sail(2);
  const double whole = Left(), before = energy.Value();
  // A day back puts the start of the journey into the future. The time left must stay as it was,
  // give or take the moment played.
  TurnClock(-86'400);
  Play(0.1);
  EXPECT_NEAR(Left(), whole, 0.2);
  Get<map::PathController>().Change(map::PathOwner::Player);
  EXPECT_LT(Left(), whole / 2);
  EXPECT_LT(energy.Value(), before);
}

TEST_F(Journeys, LastNoLongerThanTheirWayWhateverWasStored) {
  Sail(2);
  const double whole = Left();
  auto& data = Get<core::IDataService>();
  const std::string key = core::SettingsPrefs::GetKey("PathController");
  auto stored = *data.GetObject<map::PathDataForSave>(key);
  // The widest span that the type can state. The journey has to be timed by its way again, so the
  // time left equals that of a new one.
  stored.Datas.front().StartTime = std::numeric_limits<core::Ticks>::min();
  stored.Datas.front().FinishTime = std::numeric_limits<core::Ticks>::max();
  data.SetObject(key, stored);
  Enter("Game");
  EXPECT_NEAR(Left(), whole, 0.2);
}

TEST_F(Journeys, WithoutAWayHaveEnded) {
  struct Case {
    int island;
    PositionType end;
  };
  auto& data = Get<core::IDataService>();
  for (const auto& [island, end] : {Case{2, PositionType::Island}, Case{99, PositionType::Anchor}}) {
    core::PlayerPosition place = core::PlayerPosition::First();
    // The position says that the player is on the move, while the path that would bring him there
    // is deleted. Island 2 then counts as reached; 99 is no island of the map, so he ends at the
    // anchor.
    place.Kelvar = {{MapPointType::Island, island}, true};
    data.SetObject(core::SettingsPrefs::GetKey("PlayerPositionManager"), place);
    data.Delete(core::SettingsPrefs::GetKey("PathController"));
    Enter("Game");
    EXPECT_EQ(Where(), end) << island;
  }
}

}  // namespace journeys_test
