// How far stations are with their work, as their saved entries tell.
#include <gmock/gmock.h>

#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"
#include "game/hud/StationMarker.hpp"
#include "game/hud/StationProgressManager.hpp"
#include "game/stations/Stations.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/world/DropContainers.hpp"
#include "tests/save/SaveFixture.hpp"

namespace {

using namespace game;
using namespace game::hud;
using stations::StationKind;
using testing::ElementsAre;

// Entries hold times in ticks, while the tests speak of seconds.
constexpr core::Ticks kSecond = engine::clock::kTicksPerSecond;

// A clock that moves only when a test sets its seconds. Refresh does nothing, so no outside time
// can slip in, and it can also be set back.
struct Now : core::ITimestamp {
  core::Ticks Timestamp() const override { return seconds * kSecond; }
  bool IsValid() const override { return true; }
  void Refresh() override {}
  void Refresh(float) override {}
  core::Ticks seconds = 1000;
};

// Binds the progress manager to a small list of stations, one of each kind used here. The kind
// matters: it decides how the same entries are reckoned.
struct StationTimes : SaveFixture {
  StationTimes() {
    stations.List = {{.Uid = "Campfire", .Kind = StationKind::StationUpgradable},
                     {.Uid = "PalmPlanter", .Kind = StationKind::Grower},
                     {.Uid = "FishNet", .Kind = StationKind::Catcher},
                     {.Uid = "NetForCatching", .Kind = StationKind::Collector}};
    scene.BindInstance<Now, core::ITimestamp>(now);
    scene.BindInstance(stations);
    scene.Bind<stations::StationClose>();
    scene.BindInstance<core::MockDataService, core::IDataService>(*data);
    scene.Bind<world::DropContainers>();
    scene.Bind<progression::TimeDropManager>();
    scene.Bind<StationProgressManager>();
  }
  // Objects of the world go first, while the container and the entries are still alive; members
  // are destroyed only after this body.
  ~StationTimes() override { engine::World::Clear(true); }

  /// Adds a station of this type. `told`: its entries, in which times are seconds.
  engine::Object& Add(const std::string& type, const std::vector<std::pair<std::string, int>>& told) {
    engine::Object& root = engine::Object::Make(type);
    root.Add<stations::UIStationComponent>().Station = type;
    for (const auto& [key, value] : told) {
      // Only times are turned into ticks. States such as Cell0 and the recipe's number are stored
      // as they are.
      const bool isTime = key.starts_with("Timestamp") || key.starts_with("Duration");
      // The entries gather in one list for the whole test, so a second station would also be
      // handed those of the first unless the list is cleared. They are shared pointers, which lets
      // a test change a saved value later.
      entries.push_back(
          std::make_shared<save::LongEntry>(save::LongEntry{key, isTime ? value * kSecond : value}));
    }
    Manager().AddStation(root, entries, {});
    return root;
  }
  StationProgressManager& Manager() { return scene.Get<StationProgressManager>(); }

  engine::Container scene;
  Now now;
  stations::Stations stations;
  StationProgressManager::Entries entries;
};

TEST_F(StationTimes, OfEachPlaceFollowsTheClock) {
  // Cell0 ends at 940 + 3660 = 4600, so at 1000 it has 3600 s left, or 60:0. Cell2 ends at 1100
  // and has 100 s of its 200 left: 1:40 and half done. A state of 1 is an empty place, and 3 is
  // ready whatever its times say.
  engine::Object& fire = Add("Campfire", {{"Cell0", 2},
                                          {"Timestamp0", 940},
                                          {"Duration0", 3600 + 60},
                                          {"Cell1", 1},
                                          {"Timestamp1", 0},
                                          {"Duration1", 0},
                                          {"Cell2", 2},
                                          {"Timestamp2", 900},
                                          {"Duration2", 200},
                                          {"Cell3", 3},
                                          {"Timestamp3", 500},
                                          {"Duration3", 0}});
  // The reference stays with the manager's own record. Later calls of GetProgress bring that
  // record up to date, so their result isn't needed.
  const StationProgress& progress = *Manager().GetProgress(fire);
  const auto tell = [&] {
    std::vector<std::string> told;
    for (const CellProgress& cell : progress.Cells)
      told.push_back(cell.IsEmpty     ? "empty"
                     : cell.IsProduce ? std::to_string(cell.Minutes) + ":" + std::to_string(cell.Second)
                                      : "ready");
    return told;
  };
  EXPECT_THAT(tell(), ElementsAre("60:0", "empty", "1:40", "ready"));
  EXPECT_FLOAT_EQ(progress.Cells[2].Progress, 0.5f);
  now.seconds = 1100;
  Manager().GetProgress(fire);
  // 4600 - 1100 = 3500 s, which is 58:20, while Cell2 has just reached its end.
  EXPECT_THAT(tell(), ElementsAre("58:20", "empty", "ready", "ready"));
  now.seconds = 5000;
  Manager().GetProgress(fire);
  EXPECT_FALSE(progress.IsTimerActive);

  // A copy is sorted, so the manager's cells keep their places.
  auto places = progress.Cells;
  places[0].Init(now.Timestamp(), 100 * kSecond);
  places[2].Init(now.Timestamp(), 50 * kSecond);
  for (CellProgress& cell : places)
    if (!cell.IsEmpty) cell.Actualize(now.Timestamp());
  // Running cells come first, the earliest end ahead, then the ready one, and the empty one last.
  std::ranges::stable_sort(places, [](auto& one, auto& other) { return one.IsBefore(other); });
  EXPECT_THAT((std::vector{places[0].End, places[1].End}),
              ElementsAre(now.Timestamp() + 50 * kSecond, now.Timestamp() + 100 * kSecond));
  EXPECT_TRUE(places[3].IsEmpty);

  entries[0]->Value = 1;  // everything has been taken, and the window closes
  // With three entries to a cell, 0, 6 and 9 are the states of Cell0, Cell2 and Cell3. Cell1 was
  // empty already.
  entries[6]->Value = entries[9]->Value = 1;
  scene.Get<stations::StationClose>().Fire();
  EXPECT_TRUE(Manager().GetProgress(fire)->IsEmpty);
  Manager().Delete(fire);
  EXPECT_FALSE(Manager().GetProgress(fire));
}

TEST_F(StationTimes, AreInOrderFromTheStart) {
  const engine::Object& fire = Add("Campfire", {{"Cell0", 2},
                                                {"Timestamp0", 1000},
                                                {"Duration0", 600},
                                                {"Cell1", 2},
                                                {"Timestamp1", 1000},
                                                {"Duration1", 30}});
  StationProgress progress = *Manager().GetProgress(fire);
  engine::Object& mark = engine::Copy(*engine::FindTemplate("Markers/StationMarker"), nullptr);
  mark.Find<StationMarker>()->SetData(progress);
  // The saved order has 600 s before 30 s. The cell with 30 s left must be in front once the mark
  // has its data.
  EXPECT_EQ(progress.Cells.front().Second, 30) << "what is ready next";
}

TEST_F(StationTimes, GoOnAfterTheClockWasSetBack) {
  const std::vector<std::pair<std::string, int>> places{{"Cell0", 2},         {"Timestamp0", 950},
                                                        {"Duration0", 100},   {"Cell1", 2},
                                                        {"Timestamp1", 1050}, {"Duration1", 100}};
  // This reference is kept while another station is added, so adding mustn't move the records.
  const StationProgress& net = *Manager().GetProgress(Add("FishNet", places));
  entries.clear();
  const StationProgress& fire = *Manager().GetProgress(Add("Campfire", places));
  const auto left = [&](const StationProgress& progress) {
    std::vector<core::Ticks> seconds;
    for (const CellProgress& cell : progress.Cells) seconds.push_back(cell.End / kSecond - now.seconds);
    return seconds;
  };
  // Both stations have the same entries. The net's second catch starts when the first ends, at
  // 1050, and ends at 1150. The fire's places work side by side, so a start in the future counts
  // as now: 1000 + 100.
  EXPECT_THAT(left(net), ElementsAre(50, 150)) << "the second catch waits for its turn";
  EXPECT_EQ(net.Cells[1].Progress, 0);
  EXPECT_THAT(left(fire), ElementsAre(50, 100));
  // Now every start lies in the future, so each begins again with its full 100 s: the net in turn,
  // 100 and 200, the fire at once, 100 and 100.
  now.seconds = 500;
  for (auto* const progress : {&net, &fire})
    const_cast<StationProgress*>(progress)->Actualize(now.Timestamp());
  EXPECT_THAT(left(net), ElementsAre(100, 200));
  EXPECT_THAT(left(fire), ElementsAre(100, 100));
}

TEST_F(StationTimes, OfAPlantIsNothingWithoutARecipe) {
  engine::Object& palm =
      Add("PalmPlanter", {{"Cell0", 2}, {"Timestamp0", 900}, {"Duration0", 400}, {"Recipie", -1}});
  const auto grown = [&] { return Manager().GetGrowProgress(&palm); };
  EXPECT_EQ(grown(), 0);
  // The recipe was told last, so it is the back entry. -1 is none and gave 0 in spite of the time
  // passed; 0 is a recipe, and 100 s of 400 make 0.25.
  entries.back()->Value = 0;
  EXPECT_FLOAT_EQ(grown(), 0.25f);
  now.seconds = 1300;
  EXPECT_EQ(grown(), 1);
  EXPECT_EQ(Manager().GetGrowProgress(nullptr), 0);
}

}  // namespace
