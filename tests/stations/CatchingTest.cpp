// The drift net and the fish net, which work by themselves.
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/stations/CatcherManager.hpp"
#include "game/stations/CollectorWindow.hpp"
#include "tests/stations/Homestead.hpp"

namespace {

using namespace game;
using stations::StationInstance;

struct Catching : Homestead {
  /// Saves, and starts the game again after so many seconds.
  void BeAway(double seconds) {
    // The save has to come before the clock moves, so that the time away lies between the save and
    // the new start.
    Get<save::SaveGameManager>().Save(false, "test");
    Later(seconds);
    Begin();
  }
  static int Count(const std::map<std::string, int>& things) {
    int count = 0;
    for (const auto& each : things) count += each.second;
    return count;
  }
};

TEST_F(Catching, TheDriftNetFillsWhileThePlayerIsAway) {
  // A copy of the uid, since the station itself is loaded anew each time `BeAway` begins the game
  // again.
  const std::string uid = Build("NetForCatching").Uid;
  // Fetches the manager at each use instead of keeping a pointer to it across a restart.
  const auto nets = [] { return &Get<stations::CollectorManager>(); };
  EXPECT_EQ(nets()->GetRemainingTimeToNext(uid), 180);
  // 530 seconds hold two whole intervals of 180; the third is 10 seconds short, so it yields
  // nothing yet.
  BeAway(2 * 180 + 170);
  EXPECT_EQ(nets()->GetQuantityItemsInCollector(uid), 2);
  // Thirty days would be 14400 intervals, but the net stops at its size of 20.
  BeAway(30 * 86400);
  Play(1);
  EXPECT_EQ(nets()->GetQuantityItemsInCollector(uid), 20);
  EXPECT_TRUE(nets()->IsCollectorFull(uid));
  StationInstance& net = Station("NetForCatching");
  Later(3600);
  Play(1);
  const auto& cells = net.StorageOutput->Cells();
  // The first star gives the cell's pointer and the second the cell. A full net has a filled cell,
  // so the search can't run to the end.
  items::Cell& taken = **std::ranges::find_if(cells, [](const auto& cell) { return !cell->IsEmpty(); });
  // The quantity must be read before `Reset` empties the cell.
  const int left = 20 - taken.Quantity();
  taken.Reset();
  Play(1);
  EXPECT_EQ(nets()->GetQuantityItemsInCollector(uid), left) << "the hour for which it was full doesn't count";
  // A level far beyond the last one is held at 3, which gives room for 40.
  net.Find("UnblockLevel")->Value = 99;
  EXPECT_EQ(nets()->GetSizeCollector(uid), 40);
  EXPECT_EQ(Value(net, "UnblockLevel"), 3);
  net.Find("Level")->Value = 2;
  EXPECT_NEAR(nets()->GetSecondReadyResource(uid), 180 * 0.7f, 0.01);
}

TEST_F(Catching, WhatIsTakenFromTheDriftNetCounts) {
  StationInstance& net = Build("NetForCatching");
  // Drops whatever the new net holds, so that the counts below come from the two stacks put in
  // next.
  net.StorageOutput->Clear(true);
  Put(*net.StorageOutput, 0, "Log", 3);
  Put(*net.StorageOutput, 1, "PalmLeaf", 2);
  Stations().OpenInstance(net, "");
  Play(0.5);
  EXPECT_EQ(Counted("item.add.Log"), 0);
  Get<stations::UICollectorPanel>().Owner().At("Buttons/Take")->Find<ui::UISimpleButton>()->Click();
  Play(0.5);
  EXPECT_EQ(Counted("item.add.Log"), 3);
  EXPECT_EQ(Counted("achi.collect.PalmLeaf"), 2);
}

TEST_F(Catching, ADriftNetFullOfOtherThingsRests) {
  StationInstance& net = Build("NetForCatching");
  for (int cell = 0; cell < 4; ++cell) Put(*net.StorageOutput, cell, "Gear", 1);
  // The four gears count as contents, and none of the five asked for is added, so the quantity
  // stays 4.
  Get<stations::CollectorManager>().AddItem(net.Uid, 5);
  EXPECT_EQ(Get<stations::CollectorManager>().GetQuantityItemsInCollector(net.Uid), 4);
}

TEST_F(Catching, ANetCatchesOneAfterTheOther) {
  StationInstance& net = Build("FishNet");
  const auto ends = [&] {
    std::vector<std::int64_t> ends;
    for (int place = 0; place < 4; ++place) ends.push_back(net.GetRemainingTimeInSeconds(place));
    return ends;
  };
  const auto before = ends();
  EXPECT_TRUE(std::ranges::is_sorted(before));
  const int owned = Count(Owned());
  Stations().OpenInstance(net, "");
  EXPECT_EQ(Count(Owned()), owned);  // nothing has been caught yet
  // Two seconds past the end of the second place, so at least two catches are ready while the
  // later ones still run.
  Later(static_cast<double>(before[1]) + 2);
  Stations().OpenInstance(net, "");
  EXPECT_GE(Count(Owned()), owned + 2);
  EXPECT_TRUE(std::ranges::is_sorted(ends()));
  // The places left over move up, so the former fourth is now second. With ends at 100, 200, 300
  // and 400, it has 400 - 200 - 2 = 198 seconds left after 202.
  EXPECT_NEAR(static_cast<double>(ends()[1]), static_cast<double>(before[3] - before[1]) - 2, 1);
}

TEST_F(Catching, ALessonHasItsFirstCatchAtOnceAndNoOther) {
  // Set before the net is built, so that the net starts as the lesson's station.
  core::Lessons::TutorialStation = "FishNet";
  StationInstance& net = Build("FishNet");
  Later(1);
  const int owned = Count(Owned());
  Stations().OpenInstance(net, "");
  EXPECT_GT(Count(Owned()), owned);
  EXPECT_GT(net.GetRemainingTimeInSeconds(0), 10);
}

TEST_F(Catching, WhatFindsNoRoomStaysInTheNet) {
  StationInstance& net = Build("FishNet");
  const auto bag = Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Storage;
  for (const auto& cell : bag->Cells()) cell->Set(&Get<items::Items>().Get("Gear"), 1);
  const items::Item& fish = Get<items::Items>().Get("Fish");
  // The last cell is one fish short of a full stack and the others hold gears, so the bag has room
  // for exactly one fish.
  bag->Cells().back()->Set(&fish, fish.StackSize - 1);
  const auto& caught = net.StorageOutput->Cells();
  for (int place = 0; place < 4; ++place) Put(*net.StorageOutput, place, place == 1 ? "Tuna" : "Fish", 2);
  Later(3600);
  Stations().OpenInstance(net, "");
  EXPECT_EQ(bag->Cells().back()->Quantity(), fish.StackSize);
  EXPECT_EQ(caught[0]->Quantity(), 1);
  EXPECT_EQ(caught[3]->Quantity(), 2);

  // Room for three fish takes the one left in the first place and both from the third. The tuna
  // and the last two fish stay and move up to the first two places, and the third starts a new
  // catch.
  bag->Cells().back()->Remove(3);
  Stations().OpenInstance(net, "");
  EXPECT_TRUE(caught[0]->Contains("Tuna"));
  EXPECT_TRUE(caught[1]->Contains("Fish"));
  EXPECT_GT(net.GetRemainingTimeInSeconds(2), 0);
  SaveAndBegin();
  EXPECT_EQ(Get<shop::MailManager>().CountMessages(), 0);
}

TEST_F(Catching, NothingCaughtInTheSandboxLeavesIt) {
  // Set before `Begin`, so that the game starts as a sandbox.
  core::SaveSwitches::SandboxEnabled = true;
  Begin();
  Build("FishNet");
  Later(3600);
  const auto owned = Owned();
  Remove("FishNet");
  EXPECT_EQ(Owned(), owned);
}

}  // namespace
