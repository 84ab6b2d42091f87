#include "engine/base/Random.hpp"
#include "tests/items/ItemsFixture.hpp"

namespace inventory_test {

using namespace game;
using namespace game::items;
using testing::ElementsAre;

class Inventory : public ItemsFixture {
 protected:
  Inventory() {
    Get<core::AddItemGroupSuccessfully>().Listen(this, &Inventory::OnAdded);
    Get<shop::Add>().Listen(this, &Inventory::OnDublons);
  }

  /// A request whose answers are noted.
  AddItemData Request(ItemsForAdd wanted) {
    return {.Items = std::move(wanted),
            .OnSpaceEnough = [this](bool all) { notes.push_back(all ? "all" : "rest mailed"); },
            .NoSpace = [this](const ItemsForAdd& placed) { notes.push_back("no space" + Text(placed)); }};
  }
  void Add(const AddItemData& data) { Get<core::AddItemGroup>().Fire(data); }
  int Count(const char* uid) { return Get<PlayerBackpacksManager>().GetLargeBackpack()->Count(uid); }
  double Counted(const std::string& key) { return Get<core::StatisticsManager>().GetLocalEntry(key).Total; }
  /// Leaves room for so many more stacks.
  void Fill(int free) {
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

TEST_F(Inventory, TakesARequestAndAnswersInOrder) {
  Add(Request({{"Log", 2}, {"", 3}, {"Moonbeam", 1}, {"Axe", 1, 7}}));
  EXPECT_THAT(notes, ElementsAre("added Log:2 Axe:1", "all"));
  EXPECT_EQ(Get<PlayerBackpacksManager>().GetLargeBackpack()->Storage->Find("Axe")->Durability(), 7);
  EXPECT_EQ(Counted("achi.collect.Log"), 2);
  EXPECT_EQ(Counted("resource.available.Log"), 2);

  notes.clear();
  Get<core::RemoveItem>().Fire("Log", 1, "fire");
  Add(Request({}));
  EXPECT_EQ(Count("Log"), 1);
  EXPECT_EQ(Counted("resource.available.Log"), 1);
  EXPECT_THAT(notes, ElementsAre("all"));
}

TEST_F(Inventory, LeavesASourceWholeThatIsKeptWhenNotAllFits) {
  Fill(1);
  Add(Request({{"Dublon", 5}, {"Log", stack - 1}, {"Log", 2}}));
  EXPECT_THAT(notes, ElementsAre("no space"));
  EXPECT_EQ(Count("Log"), 0);
  notes.clear();
  Add(Request({{"Dublon", 5}, {"Log", stack - 1}, {"Log", 1}}));
  EXPECT_THAT(notes, ElementsAre("dublons Unknow:5",
                                 "added Dublon:5 Log:" + std::to_string(stack - 1) + " Log:1", "all"));
}

TEST_F(Inventory, TellsWhatWentInToThoseWhoTakeItOffTheirSource) {
  Fill(1);
  AddItemData request = Request({{"Log", stack}, {"Rope", 3}, {"Plank", 0}, {"Dublon", 1}});
  std::string taken;
  request.OnPlaced = [&](const ItemsForAdd& placed) { taken = Text(placed); };
  Add(request);
  const std::string placed = " Log:" + std::to_string(stack) + " Dublon:1";
  EXPECT_EQ(taken, placed);
  EXPECT_THAT(notes, ElementsAre("dublons Unknow:1", "added" + placed, "no space" + placed));
  EXPECT_EQ(Counted("item.add.Log"), stack);
  EXPECT_EQ(Counted("item.add.Dublon"), 0);  // behind what found no room
}

TEST_F(Inventory, MailsWhatFindsNoRoom) {
  Fill(1);
  AddItemData request = Request({{"Log", stack + 2}, {"Log", 3}, {"Dublon", 4}});
  request.IfNotEnoughPlaceThenSendToMail = true;
  Add(request);
  EXPECT_EQ(Count("Log"), stack);
  EXPECT_EQ(Mail(), " Log:5");
  EXPECT_EQ(notes.back(), "rest mailed");
}

TEST_F(Inventory, SomeThingsWorkAtOnce) {
  const int water = Get<player::BlackWaterManager>().BlackWater();
  Add(Request({{"BlackWater", 2}, {"Inventory", 3}, {"SuperBox", 1}, {"SailorBox", 2}, {"Boat.White", 1}}));
  EXPECT_EQ(notes.back(), "all");
  EXPECT_EQ(Get<player::BlackWaterManager>().BlackWater(), water + 2);
  EXPECT_EQ(Get<AddInventory>().CurrentLevel(), 1);
  EXPECT_EQ(Mail(), " SailorBox:2 SuperBox:1");
  EXPECT_TRUE(Get<progression::SkinsBuyManager>().IsBought("Boat.White"));
  EXPECT_EQ(PlayerBackpacksManager::GetQuantity(Get<PlayerBackpacksManager>().GetFirstStorage()), 0);
}

/// Sources of every kind, and never one thing more or less than there was.
TEST_F(Inventory, NeverDoublesOrLosesWhatIsGivenAtRandom) {
  auto& factory = run->Get<ContainersFactory>();
  const auto source = factory.Stack(factory.Container("Source", 40));
  const char* const uids[] = {"Log", "Rope", "Nails", "Axe"};
  const auto count = [&](const char* uid) {
    int mailed = 0;
    for (const auto& message : Get<shop::MailManager>().GetMessages())
      if (message.Item == uid) mailed += message.Quantity;
    return source->Count(uid) + Count(uid) + mailed;
  };
  const std::map<std::string, int> before = {{"Log", 60}, {"Rope", 60}, {"Nails", 60}, {"Axe", 9}};
  for (const auto& [uid, quantity] : before) ASSERT_TRUE(source->Put(ThingType{uid}, quantity)) << uid;

  engine::Random random(3);
  for (int move = 0; move < 500; ++move) {
    std::vector<CellRef> cells;
    for (const CellRef& cell : source->Storage->Cells())
      if (cell->Thing() && random.Int(0, 4) == 0) cells.push_back(cell);
    AddItemData request{.Items = ItemsForAdd(cells)};
    const auto take = [&](const ItemsForAdd& placed) {
      for (const ItemForAdd& item : placed.Items) source->Remove(ThingType{item.Uid}, item.Quantity);
    };
    const int kind = random.Int(0, 3);
    if (kind == 0) request.OnPlaced = take;
    if (kind != 0) request.OnSpaceEnough = [&](bool) { take(ItemsForAdd(cells)); };
    request.IfNotEnoughPlaceThenSendToMail = kind == 2 && move > 250;
    Add(request);
    for (const char* uid : uids) ASSERT_EQ(count(uid), before.at(uid)) << uid << " after move " << move;

    const char* const back = uids[random.Int(0, 4)];  // and some come back
    const int quantity = random.Int(0, Count(back) + 1);
    if (quantity > 0 && source->IsEnoughSpace(ThingType{back}, quantity)) {
      Get<core::RemoveItem>().Fire(back, quantity, "back");
      source->Put(ThingType{back}, quantity);
    }
  }
  EXPECT_FALSE(Get<shop::MailManager>().GetMessages().empty());
}

}  // namespace inventory_test
