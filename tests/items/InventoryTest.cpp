/*
 * Sends requests for new things through signals and checks where the things end up: in the
 * backpack, in the mailbox, or at work at once. The first fixture notes the answers to a request
 * as short texts, so that their order can be compared as well. The second fixture plays thousands
 * of random moves over all storages and counts everything after each of them. Both rely on signals
 * being answered before Fire returns, since results are read on the next line.
 */
#include "engine/base/Random.hpp"
#include "game/items/AddItemAfterSetNewInterface.hpp"
#include "game/items/SelectionManager.hpp"
#include "tests/items/ItemsFixture.hpp"

namespace inventory_test {

using namespace game;
using namespace game::items;
using testing::ElementsAre;

class Inventory : public ItemsFixture {
 protected:
  // The listeners are set before a test sends anything, so the notes hold the signals and the
  // request's own answers in the order they came.
  Inventory() {
    Get<core::AddItemGroupSuccessfully>().Listen(this, &Inventory::OnAdded);
    Get<core::DublonSignals::Add>().Listen(this, &Inventory::OnDublons);
  }

  /// A request whose answers are noted.
  AddItemData Request(ItemsForAdd wanted) {
    // True means that all went in, false that the rest was mailed. NoSpace is given what was
    // placed, so plain "no space" means that nothing was.
    return {.Items = std::move(wanted),
            .OnSpaceEnough = [this](bool all) { notes.push_back(all ? "all" : "rest mailed"); },
            .NoSpace = [this](const ItemsForAdd& placed) { notes.push_back("no space" + Text(placed)); }};
  }
  void Add(const AddItemData& data) { Get<core::AddItemGroup>().Fire(data); }
  int Count(const char* uid) { return Get<PlayerBackpacksManager>().GetLargeBackpack()->Count(uid); }
  double Counted(const std::string& key) { return Get<core::StatisticsManager>().GetLocalEntry(key).Total; }
  /// Leaves room for so many more stacks.
  void Fill(int free) {
    // The backpack starts with ten cells: Fill(0) leaves none of them free, Fill(1) leaves one.
    const int stack = items.Get("Plank").StackSize;
    Get<PlayerBackpacksManager>().GetLargeBackpack()->Put(plank, (10 - free) * stack);
  }

  static std::string Text(const ItemsForAdd& list) {
    std::string text;
    for (const ItemForAdd& item : list.Items) text += " " + item.Uid + ":" + std::to_string(item.Quantity);
    return text;
  }
  std::string Mail() {
    std::string text;
    for (const auto& message : Get<shop::MailManager>().GetMessages())
      text += " " + message.Item + ":" + std::to_string(message.Quantity);
    return text;
  }

  const int stack = items.Get("Log").StackSize;
  std::vector<std::string> notes;

 private:
  void OnAdded(const AddItemData& data) { notes.push_back("added" + Text(data.Items)); }
  void OnDublons(int count, const std::string& from) {
    notes.push_back("dublons " + from + ":" + std::to_string(count));
  }
};

TEST_F(Inventory, WhatFindsNoRoomJoinsItsKindInTheMailbox) {
  const int most = items.Get("EmptyBottle").StackSize;
  Fill(0);
  // Two bottles are missing from a full stack, so the first two of the three join this message and
  // the third begins a new one.
  Get<shop::MailManager>().PutMessage({"EmptyBottle", most - 2});
  const auto& windows = Get<ui::WindowsController>();
  for (int drunk = 0; drunk < 3; ++drunk)
    Add({.Items = {{"EmptyBottle", 1}}, .IfNotEnoughPlaceThenSendToMail = true});
  EXPECT_EQ(Mail(), " EmptyBottle:" + std::to_string(most) + " EmptyBottle:1");
  EXPECT_EQ(windows.OpenWindows(), 0);  // the player knows of the bottles in the mail
  // Twenty steps of a quarter second make five seconds. After them a log, of which the mailbox has
  // none yet, opens a window.
  for (int frame = 0; frame < 20; ++frame) engine::clock::Advance(0.25);  // until the game is quiet
  Add({.Items = AlreadyCounted({{"Log", 1}}), .IfNotEnoughPlaceThenSendToMail = true});
  EXPECT_EQ(windows.OpenWindows(), 1);
}

TEST_F(Inventory, TakesARequestAndAnswersInOrder) {
  // The nameless and the unknown thing are dropped without a complaint, and the answer is still
  // "all". The 7 is the durability of the axe.
  Add(Request({{"Log", 2}, {"", 3}, {"Moonbeam", 1}, {"Axe", 1, 7}}));
  EXPECT_THAT(notes, ElementsAre("added Log:2 Axe:1", "all"));
  EXPECT_EQ(Get<PlayerBackpacksManager>().GetLargeBackpack()->Storage->Find("Axe")->Durability(), 7);
  EXPECT_EQ(Counted("achi.collect.Log"), 2);
  EXPECT_EQ(Counted("resource.available.Log"), 2);

  notes.clear();
  Get<core::RemoveItem>().Fire("Log", 1, "fire");
  // A request for nothing is answered too, but there is no "added" for it.
  Add(Request({}));
  EXPECT_EQ(Count("Log"), 1);
  EXPECT_EQ(Counted("resource.available.Log"), 1);
  EXPECT_THAT(notes, ElementsAre("all"));
}

TEST_F(Inventory, LeavesASourceWholeThatIsKeptWhenNotAllFits) {
  Fill(1);
  // One cell is free, and stack - 1 and 2 logs are one too many. Without OnPlaced or the mailbox a
  // request goes in whole or not at all, so even the dublons, which need no cell, stay out.
  Add(Request({{"Dublon", 5}, {"Log", stack - 1}, {"Log", 2}}));
  EXPECT_THAT(notes, ElementsAre("no space"));
  EXPECT_EQ(Count("Log"), 0);
  notes.clear();
  // Now the two lots of logs fill the one free cell exactly. The dublons are announced first, then
  // the whole request, then the answer.
  Add(Request({{"Dublon", 5}, {"Log", stack - 1}, {"Log", 1}}));
  EXPECT_THAT(notes, ElementsAre("dublons Unknow:5",
                                 "added Dublon:5 Log:" + std::to_string(stack - 1) + " Log:1", "all"));
}

TEST_F(Inventory, TellsWhatWentInToThoseWhoTakeItOffTheirSource) {
  Fill(1);
  AddItemData request = Request({{"Log", stack}, {"Rope", 3}, {"Plank", 0}, {"Dublon", 1}});
  std::string taken;
  // Setting OnPlaced allows a part to go in. The logs take the last cell, the rope finds none, the
  // plank of amount 0 is left out and the dublon needs no cell.
  request.OnPlaced = [&](const ItemsForAdd& placed) { taken = Text(placed); };
  Add(request);
  const std::string placed = " Log:" + std::to_string(stack) + " Dublon:1";
  EXPECT_EQ(taken, placed);
  EXPECT_THAT(notes, ElementsAre("dublons Unknow:1", "added" + placed, "no space" + placed));
  EXPECT_EQ(Counted("item.add.Log"), stack);
  EXPECT_EQ(Counted("item.add.Dublon"), 1);
}

TEST_F(Inventory, MailsWhatFindsNoRoom) {
  Fill(1);
  AddItemData request = Request({{"Log", stack + 2}, {"Log", 3}, {"Dublon", 4}});
  request.IfNotEnoughPlaceThenSendToMail = true;
  Add(request);
  EXPECT_EQ(Count("Log"), stack);
  // One stack went in; the 2 logs left of the first lot and the 3 of the second share one message.
  EXPECT_EQ(Mail(), " Log:5");
  EXPECT_EQ(notes.back(), "rest mailed");
  EXPECT_EQ(Counted("item.add.Log"), stack);
  // A stack of planks makes room for the mail. Its 5 logs are counted as added when they are
  // taken, not when they were mailed.
  Get<PlayerBackpacksManager>().GetLargeBackpack()->Remove(plank, items.Get("Plank").StackSize);
  Get<shop::ModernShopMail>().Take(0);
  EXPECT_EQ(Counted("item.add.Log"), stack + 5);
}

TEST_F(Inventory, SomeThingsWorkAtOnce) {
  const int water = Get<player::BlackWaterManager>().BlackWater();
  // None of these takes a cell: the water and the level change at once, the boxes go to the
  // mailbox and the boat is marked as bought. Asking for 3 of "Inventory" leaves the level at 1.
  Add(Request({{"BlackWater", 2}, {"Inventory", 3}, {"SuperBox", 1}, {"SailorBox", 2}, {"Boat.White", 1}}));
  EXPECT_EQ(notes.back(), "all");
  EXPECT_EQ(Get<player::BlackWaterManager>().BlackWater(), water + 2);
  EXPECT_EQ(Get<AddInventory>().CurrentLevel(), 1);
  EXPECT_EQ(Mail(), " SailorBox:2 SuperBox:1");
  EXPECT_TRUE(Get<progression::SkinsBuyManager>().IsBought("Boat.White"));
  EXPECT_EQ(PlayerBackpacksManager::GetQuantity(Get<PlayerBackpacksManager>().GetFirstStorage()), 0);
}

/// Whatever players and features do with things, there are always as many as before.
class Moves : public ItemsFixture {
 protected:
  using StorageRef = std::shared_ptr<IStorage>;
  static constexpr const char* kUids[] = {"Log",    "Nails",         "ThatchFoundation", "Axe",
                                          "FurHat", "StartBackpack", "BigBackpack",      "Can"};

  Moves() {
    for (int cell = 0; cell < 3; ++cell) backpacks.CreateExtend();
    Get<AddInventory>().AddInventoryLevel();
    const StorageRef door = factory.Container("Door", 3);
    // Cells that take 7 of a thing force the stacks of 50 to be split or refused in part.
    for (const CellRef& cell : door->Cells()) cell->SetStackSize(7);
    factory.Container("Chest", 8);
    factory.Container("Corpse", 60);
    // Comes after all containers are made: Count looks through `storages`, so a container missing
    // here would make things seem lost. The selection has to know them as well before Do can
    // select in them.
    for (const auto& [uid, storage] : factory.Storages()) {
      selection.Register({storage});
      storages.push_back(storage);
    }
    const auto row = backpacks.GetLargeBackpack();
    for (const char* uid : kUids) row->Put({uid}, items.Get(uid).Stackable() ? 50 : 2);
  }

  std::vector<int> Count() {
    std::vector<int> counts;
    for (const std::string uid : kUids) {
      int count = 0;
      // A thing may lie in a storage, in a message or in Taken, where loading leaves what has no
      // cell. All three are added up, in the order of kUids.
      for (const StorageRef& storage : storages) count += factory.Stack(storage)->Count(uid);
      for (const auto& message : Get<shop::MailManager>().GetMessages())
        if (message.Item == uid) count += message.Quantity;
      for (const core::Ingredient& taken : factory.Taken)
        if (taken.Thing.Is(uid)) count += taken.Amount;
      counts.push_back(count);
    }
    return counts;
  }

  const StorageRef& AnyStorage() { return storages[random.Int(0, static_cast<int>(storages.size()))]; }
  const char* AnyUid() { return kUids[random.Int(0, std::size(kUids))]; }

  void Do(int what) {
    StorageRef from = AnyStorage();
    const StorageRef to = AnyStorage();
    int index = random.Int(0, from->Length());
    // Looks for a filled cell, as a move from an empty one does little. After 50 tries it goes on
    // with whatever it has, so empty cells are tried now and then too.
    for (int tries = 0; tries < 50 && !from->Cells()[index]->Thing(); ++tries) {
      from = AnyStorage();
      index = random.Int(0, from->Length());
    }
    // Splitting, wearing and throwing away act on the selected cell, so this comes before the
    // switch.
    selection.Select(index, *from);
    switch (what) {
      case 0:
        return selection.OnSplit();
      case 1:
        return Get<core::PutInPlayer>().Fire();
      case 2:
        return TakeAll(*factory.GetSavedContainer(random.Int(0, 2) == 0 ? "Chest" : "Corpse"));
      case 3:
        return TakeMail();
      case 4:
        return PutBack(AnyUid());
      case 5:
        return Wear(random.Int(0, 2) == 0 ? "StartBackpack" : "BigBackpack");
      case 6:
        Get<core::PutInBelt>().Fire(index, from, random.Int(0, to->Length()), to);
        break;
      case 7:
        Reload();
        break;
      case 8:
        Die();
        break;
      case 9:
        return ThrowAwayAndFindAgain();
      // The test draws from 0 to 29, so 20 of the 30 kinds are drags.
      default:
        selection.OnDrag(random.Int(0, to->Length()), *to);
    }
    // Reached by the cases that break, which may have changed the belt past the wearing signal.
    // Its third cell tells what is worn; when it is empty, the signal says so with an empty name.
    const Item* const worn = factory.Belt()->Cells()[2]->Thing();
    Get<core::PlayerBackpackActivate>().Fire(worn, worn ? worn->GetUid() : "");
  }

  void Wear(const std::string& backpack) {
    // The search goes on after a find, so the last storage with the backpack wins. If none has it,
    // the selection made in Do stays and is used instead.
    for (const StorageRef& storage : storages)
      if (const int index = factory.Stack(storage)->GetFirstIndex(backpack); index >= 0)
        selection.Select(index, *storage);
    Get<core::PutInPlayer>().Fire();
  }
  /// Takes everything out of the box. Some boxes keep what found no room, others give all or nothing.
  void TakeAll(IStorage& box) {
    // The list is a copy of what the box holds. The box itself gives things up in the answers
    // below, once they have found another place.
    AddItemData request{.Items = ItemsForAdd(box.Cells())};
    const auto take = [&box, this](const ItemsForAdd& placed) {
      for (const ItemForAdd& item : placed.Items)
        factory.Stack(factory.Container(box.Uid(), 0))->Remove({item.Uid}, item.Quantity);
    };
    if (random.Int(0, 2) == 0)
      request.OnPlaced = take;
    else
      request.OnSpaceEnough = [&, all = request.Items](bool) { take(all); };
    // With OnPlaced the box keeps what found no room; mailing the same things would double them.
    request.IfNotEnoughPlaceThenSendToMail = !request.OnPlaced && random.Int(0, 2) == 0;
    Get<core::AddItemGroup>().Fire(request);
  }
  void TakeMail() {
    auto& mail = Get<shop::MailManager>();
    if (mail.GetMessages().empty()) return;
    // A copy, because the answer to the request shortens or removes the message in the manager.
    const shop::MailMessage message = mail.GetMessages().front();
    Get<core::AddItemGroup>().Fire(
        {.Items = {{message.Item, message.Quantity}}, .OnPlaced = [&mail](const ItemsForAdd& placed) {
           mail.RemoveFromMessage(0, placed.Items[0].Quantity);
         }});
  }
  void PutBack(const std::string& uid) {
    const auto chest = factory.Stack(factory.Container("Chest", 8));
    const int there = backpacks.GetLargeBackpack()->Count(uid);
    // The upper bound is left out, so this is 1 up to all there are, or 0 when there are none.
    const int quantity = there > 0 ? random.Int(1, there + 1) : 0;
    // Room in the chest is checked before anything is removed, or the things would have nowhere to
    // go.
    if (!chest->IsEnoughSpace({uid}, quantity)) return;
    Get<core::RemoveItem>().Fire(uid, quantity, "back");
    chest->Put({uid}, quantity);
  }
  void Reload() {
    save::PlayerJson saved;
    factory.Save(saved);
    // The way through text and back also checks that writing and reading the save loses nothing.
    saved = *engine::FromText<save::PlayerJson>(engine::ToText(saved));
    factory.Load(saved);
    Get<AddItemAfterSetNewInterface>().Initialize();
  }
  void Die() {
    auto& inventory = Get<player::ScoreItemsForGameOver>();
    // The list is taken before the inventory is cleared, and the corpse is filled from it. What
    // Put answers isn't looked at; the 60 cells have to be enough.
    const ItemsForAdd left = inventory.PutInDropItemsInventory();
    inventory.ClearThingsInventory();
    const auto corpse = factory.Stack(factory.GetSavedContainer("Corpse"));
    for (const ItemForAdd& item : left.Items) corpse->Put({item.Uid}, item.Quantity);
  }
  void ThrowAwayAndFindAgain() {
    if (!selection.IsSelectedDesctructable()) return;
    // Noted before OnRemove empties the cell. The things may go to the mailbox, so a full backpack
    // doesn't lose them.
    const ItemsForAdd thrown(*selection.Selected);
    selection.OnRemove();
    Get<core::AddItemGroup>().Fire({.Items = thrown, .IfNotEnoughPlaceThenSendToMail = true});
  }

  ContainersFactory& factory = Get<ContainersFactory>();
  SelectionManager& selection = Get<SelectionManager>();
  PlayerBackpacksManager& backpacks = Get<PlayerBackpacksManager>();
  std::vector<StorageRef> storages;
  engine::Random random{3};
};

TEST_F(Moves, NeverDoubleOrLoseAThing) {
  const std::vector<int> before = Count();
  EXPECT_THAT(before, ElementsAre(50, 50, 50, 2, 2, 2, 2, 2));
  for (int move = 0; move < 10'000; ++move) {
    const int what = random.Int(0, 30);
    // Counting after each move stops the test at the first one that goes wrong and names its kind;
    // with the fixed seed it comes up again at the same place.
    Do(what);
    ASSERT_EQ(Count(), before) << "after move " << move << " of kind " << what;
  }
}

}  // namespace inventory_test
