/*
 * Counts how many stacks of logs the player's joined backpack can take as cells are worn, added
 * and bought, then pours one backpack into another. Each expected number builds on the calls
 * before it, so their order matters.
 */
#include "tests/items/ItemsFixture.hpp"

namespace backpacks_test {

using namespace game::items;

struct Backpacks : ItemsFixture {
  PlayerBackpacksManager& Manager() { return Get<PlayerBackpacksManager>(); }
  void Wear(bool isWorn, const char* backpack) {
    Manager();
    Get<game::core::PlayerBackpackActivate>().Fire(isWorn, backpack);
  }
};

TEST_F(Backpacks, GrowWithWhatIsWornAddedAndBought) {
  const int stack = items.Get("Log").StackSize;
  // Far more logs are offered than fit, so the answer divided by the stack size is the number of
  // stacks there is room for.
  const auto room = [&] { return Manager().GetLargeBackpack()->GetFitAmount(log, 1000 * stack) / stack; };
  EXPECT_EQ(room(), 10);
  Wear(true, "StartBackpack");
  EXPECT_EQ(room(), 15);
  // Six calls bring room for five more stacks, from 15 to 20.
  for (int cell = 0; cell < 6; ++cell) Manager().CreateExtend();
  EXPECT_EQ(room(), 20);
  Get<AddInventory>().AddInventoryLevel();
  EXPECT_EQ(room(), 35);

  Manager().GetLargeBackpack()->Put(log, 16 * stack);  // basic and added cells, and one of the backpack
  EXPECT_EQ(Manager().GetBackpack("StartBackpack")->Find("Log")->Quantity(), stack);
  Wear(false, "StartBackpack");
  EXPECT_EQ(Manager().Count(log), 15 * stack);
  Wear(true, "StartBackpack");

  EnterScene();
  EXPECT_EQ(Manager().Count(log), 16 * stack);
  EXPECT_EQ(room(), 19);
}

TEST_F(Backpacks, ChangeWithTheirContent) {
  Wear(true, "StartBackpack");
  const auto small = Manager().GetBackpack("StartBackpack"), big = Manager().GetBackpack("BigBackpack");
  for (int cell = 0; cell < 3; ++cell) small->Cells()[cell]->Put(items.Get("Log"), cell + 1);
  for (int cell = 0; cell < 8; ++cell) big->Cells()[cell]->Put(items.Get("Plank"), 1);
  // Eight planks leave two free cells, so the stacks of 1 and 2 logs move and the 3 stay.
  // GetQuantity counts filled cells, hence 1.
  Manager().TransferItemsFromCurrentToBackpack("BigBackpack");
  EXPECT_EQ(big->Cells()[9]->Quantity(), 2);
  EXPECT_EQ(PlayerBackpacksManager::GetQuantity(small), 1);  // no room for the last stack
  EXPECT_EQ(small->Cells()[2]->Quantity(), 3);
}

}  // namespace backpacks_test
