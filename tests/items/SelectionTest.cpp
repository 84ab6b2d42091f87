#include "game/items/AddItemAfterSetNewInterface.hpp"
#include "game/items/PutInPlayerManager.hpp"
#include "tests/items/ItemsFixture.hpp"

namespace selection_test {

using namespace game;
using namespace game::items;

class Selection : public ItemsFixture {
 protected:
  using StorageRef = std::shared_ptr<IStorage>;

  Selection() {
    selection.Register({backpack, chest});
    selection.Listen(this, &Selection::OnRedraw);
    selection.Filter(this, &Selection::MayTouch);
    selection.PutFilter(this, &Selection::MayPut);
    Get<core::DublonSignals::Add>().Listen(this, &Selection::OnDublons);
  }
  void Put(const StorageRef& storage, int index, const char* uid, int count) {
    storage->Cells()[index]->Put(items.Get(uid), count);
  }
  /// Each place with what lies there: "0Log3 4Hook1 ".
  static std::string Text(const StorageRef& storage) {
    std::string text;
    for (int index = 0; index < storage->Length(); ++index)
      if (const Cell& cell = *storage->Cells()[index]; cell.Thing())
        text += std::to_string(index) + cell.Thing()->GetUid() + std::to_string(cell.Quantity()) + " ";
    return text;
  }
  void Wear(int index) {
    selection.Select(index, *backpack);
    Get<core::PutInPlayer>().Fire();
  }

  ContainersFactory& factory = Get<ContainersFactory>();
  SelectionManager& selection = Get<SelectionManager>();
  const StorageRef backpack = factory.Backpack(), belt = factory.Belt(), equipment = factory.Equipment();
  const StorageRef chest = factory.Container("Input.7", 4);
  int closed = -1;  // an index in the chest that the filter refuses
  int redraws = 0, dublons = 0;
  std::string from;

 private:
  void OnRedraw() { ++redraws; }
  bool MayTouch(const Cell*, int index, CellContainer&) { return index != closed; }
  bool MayPut(const SelectionManager::PutFilterData& data) { return !data.Cell.Contains("Hook"); }
  void OnDublons(int count, const std::string& place) {
    dublons += count;
    from = place;
  }
};

TEST_F(Selection, FollowsTaps) {
  belt->Cells()[0]->Selected = true;  // what the player holds
  selection.Register({belt});
  closed = 2;  // nothing can be dropped there, but what lies there can be taken
  for (const int slot : {2, 1, 2}) {
    EXPECT_TRUE(selection.OnClick(slot, *chest));
    EXPECT_EQ(selection.GetIndex(), slot);
    EXPECT_EQ(chest->Selected(), chest->Cells()[slot].get());
  }
  EXPECT_FALSE(selection.OnClick(0, *equipment));  // the equipment isn't shown
  EXPECT_GT(redraws, 2);
}

TEST_F(Selection, DropsMoveMergeAndSwap) {
  Put(backpack, 0, "Log", 3);
  Put(chest, 1, "Log", 2);
  Put(chest, 2, "Rope", 1);
  Put(chest, 3, "Hook", 1);
  const struct {
    int from, to;
    bool done;
    const char *backpack, *chest;
  } drops[] = {{0, 3, false, "0Log3 ", "1Log2 2Rope1 3Hook1 "},
               {0, 0, true, "", "0Log3 1Log2 2Rope1 3Hook1 "},
               {1, 0, true, "", "0Log3 1Log2 2Rope1 3Hook1 "}};
  for (const auto& drop : drops) {
    selection.Select(drop.from, *backpack);
    EXPECT_EQ(selection.OnDrag(drop.to, *chest), drop.done);
    EXPECT_EQ(Text(backpack), drop.backpack);
    EXPECT_EQ(Text(chest), drop.chest);
    EXPECT_FALSE(selection.Selected);
  }
  chest->Cells()[2]->SetBlocked(true);
  selection.Select(0, *chest);
  EXPECT_FALSE(selection.OnDrag(2, *chest));
  chest->Cells()[2]->SetBlocked(false);
  selection.Select(0, *chest);
  selection.OnDrag(1, *chest);
  selection.Select(1, *chest);
  selection.OnDrag(2, *chest);
  EXPECT_EQ(Text(chest), "1Rope1 2Log5 3Hook1 ");
  Get<core::PutInBelt>().Fire(3, chest, 0, belt);
  EXPECT_EQ(Text(belt), "0Hook1 ");
}

TEST_F(Selection, SendsThingsToTheOtherSide) {
  selection.Register({belt});
  Put(backpack, 0, "Log", 8);
  Put(backpack, 1, "Hook", 1);
  Put(chest, 2, "Log", items.Get("Log").StackSize - 3);
  closed = 0;
  selection.QuickTransfer(0, *backpack);  // first to other logs, then to a free cell that the filter allows
  EXPECT_EQ(Text(backpack), "1Hook1 ");
  EXPECT_EQ(Text(chest), "1Log5 2Log" + std::to_string(items.Get("Log").StackSize) + " ");
  selection.QuickTransfer(1, *chest);
  EXPECT_EQ(Text(backpack) + Text(belt), "1Hook1 2Log5 ");

  for (const char* const bought : {"Extend", "AddInventory0"}) {
    const StorageRef pocket = factory.Container(bought, 2);
    selection.Register({pocket});
    Put(pocket, 0, "Rope", 1);
    selection.QuickTransfer(0, *pocket);
  }
  EXPECT_EQ(Text(chest).substr(0, 6), "1Rope2");
}

TEST_F(Selection, CurrencyGoesToTheBalance) {
  Put(chest, 0, "Dublon", 5);
  selection.Select(0, *chest);
  selection.OnDrag(3, *chest);
  EXPECT_EQ(Text(chest), "0Dublon5 ");
  selection.Select(0, *chest);
  selection.OnDrag(0, *backpack);
  EXPECT_EQ(Text(chest) + Text(backpack), "");
  EXPECT_EQ(dublons, 5);
  EXPECT_EQ(from, "Input.7");

  Put(chest, 1, "Dublon", 3);  // also in exchange, whichever of the two is dragged
  Put(backpack, 0, "Log", 2);
  selection.Select(0, *backpack);
  selection.OnDrag(1, *chest);
  EXPECT_EQ(Text(chest) + Text(backpack), "1Log2 ");
  Put(backpack, 0, "Dublon", 4);
  selection.Select(0, *backpack);
  selection.OnDrag(1, *chest);
  EXPECT_EQ(Text(chest) + Text(backpack), "1Log2 ");
  EXPECT_EQ(dublons, 12);
}

TEST_F(Selection, NothingLiesDeadInThePocketsOfAnOlderLife) {
  int cell = 0;
  for (const char* uid : {"Dublon", "Log", "DiaryRecord", "Boat.White"}) Put(backpack, cell++, uid, 1);
  Get<AddItemAfterSetNewInterface>().Initialize();
  EXPECT_EQ(Text(backpack), "1Log1 3Boat.White1 ");
  EXPECT_EQ(dublons, 1);
}

TEST_F(Selection, ABackpackFromAnOlderLifeIsWornIfNoneIs) {
  for (const int mailed : {0, 1}) {
    const Item& start = items.Get("StartBackpack");
    factory.Taken = {{start.Uid, &start, 1, 0}};
    Get<AddItemAfterSetNewInterface>().Initialize();
    EXPECT_EQ(Text(belt), "2StartBackpack1 ");
    EXPECT_EQ(Get<shop::MailManager>().CountOf("StartBackpack"), mailed);
  }
  EXPECT_TRUE(Get<PlayerBackpacksManager>().SelectedBackpack);
}

TEST_F(Selection, IsSplitUsedAndDestroyed) {
  Put(backpack, 0, "Log", 5);
  chest->Cells()[3]->SetStackSize(1);  // too small for half of the stack
  selection.Select(0, *backpack);
  selection.OnSplit();
  EXPECT_EQ(Text(backpack) + Text(chest), "0Log3 2Log2 ");
  selection.OnRemove();
  EXPECT_EQ(Text(backpack), "");

  Put(backpack, 1, "Coconut", 2);
  selection.Select(1, *backpack);
  selection.OnConsume();
  EXPECT_EQ(Text(backpack), "1Coconut1 ");

  Put(backpack, 3, "Bottle", 2);
  for (const char* left : {"0EmptyBottle1 1Coconut1 3Bottle1 ", "0EmptyBottle2 1Coconut1 "}) {
    selection.Select(3, *backpack);
    selection.OnConsume();
    EXPECT_EQ(Text(backpack), left);
  }
  backpack->Cells()[0]->Reset();

  for (int tin = 0; tin < 2; ++tin) {  // the second tin of a colour gives gold instead
    Put(backpack, 2, "Boat.White", 1);
    selection.Select(2, *backpack);
    selection.OnUseSkin();
    EXPECT_EQ(Text(backpack), "1Coconut1 ");
  }
}

TEST_F(Selection, IsWornWhereItBelongs) {
  selection.PutUnfilter(this);
  int cell = 0;
  for (const char* uid : {"Hook", "Axe", "MetalAxe", "Log"}) Put(backpack, cell++, uid, 1);
  for (int index = 0; index < 4; ++index) Wear(index);
  EXPECT_EQ(Text(belt), "0MetalAxe1 1Axe1 ");
  EXPECT_EQ(Text(backpack), "2Hook1 3Log1 ");
  EXPECT_FALSE(selection.IsRegistered("Belt"));
}

TEST_F(Selection, ABackpackTakesOverWhatTheOldOneHolds) {
  auto& backpacks = Get<PlayerBackpacksManager>();
  Put(backpack, 0, "StartBackpack", 1);
  Put(backpack, 1, "BigBackpack", 1);
  Wear(0);
  const auto small = backpacks.GetBackpack("StartBackpack"), big = backpacks.GetBackpack("BigBackpack");
  EXPECT_EQ(backpacks.SelectedBackpack, small);
  for (int index = 0; index < 3; ++index) Put(small, index, "Log", index + 1);
  for (int index = 0; index < 8; ++index) Put(big, index, "Plank", 1);
  Wear(1);  // the big backpack has no room
  EXPECT_EQ(backpacks.SelectedBackpack, small);
  big->Clear(true);
  Wear(1);
  EXPECT_EQ(backpacks.SelectedBackpack, big);
  EXPECT_EQ(Text(big), "0Log1 1Log2 2Log3 ");
  EXPECT_EQ(Text(belt), "2BigBackpack1 ");
  EXPECT_EQ(Text(backpack), "1StartBackpack1 ");
}

}  // namespace selection_test
