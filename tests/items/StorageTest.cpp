#include <gmock/gmock.h>

#include "engine/scene/Asset.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/Storage.hpp"

namespace storage_test {

using namespace game;
using namespace game::items;

struct Cells : testing::Test {
  const Items& items = engine::Asset<Items>("Items");
  const Item &log = items.Get("Log"), &axe = items.Get("Axe");
  Storage belt{{.Uid = "Belt", .Size = 5, .UnblockedCells = 4}};
  Cell& At(int index) { return *belt.Cells()[index]; }
};

TEST_F(Cells, TakeStacksAndRefuseWhatTheyCannot) {
  Cell& cell = At(0);
  cell.Put(log, log.StackSize - 1);
  cell.Add(5);
  EXPECT_EQ(cell.Quantity(), log.StackSize);
  EXPECT_THROW(cell.Remove(log.StackSize + 1), std::invalid_argument);
  EXPECT_EQ(cell.Quantity(), log.StackSize);
  cell.Remove(log.StackSize);
  EXPECT_TRUE(cell.IsEmpty());
  At(4).Put(log, 1);
  EXPECT_FALSE(At(4).Thing());
  EXPECT_FALSE(At(4).IsEmpty());
}

TEST_F(Cells, WearBreaksAnItemButNotInTheSandbox) {
  Cell& cell = At(1);
  cell.Put(axe, 1);
  ASSERT_GT(cell.Durability(), 1);
  core::SaveSwitches::SandboxEnabled = true;
  cell.UseItem(cell.Durability());
  EXPECT_TRUE(cell.Thing());
  core::SaveSwitches::SandboxEnabled = false;
  cell.UseItem(cell.Durability() - 1);
  EXPECT_FALSE(cell.IsBroken());
  cell.UseItem();
  EXPECT_EQ(cell.LastBrokenItem(), "Axe");
  EXPECT_TRUE(cell.IsEmpty());
}

struct Listener {
  void OnChange() { ++heard; }
  int heard = 0;
};

TEST_F(Cells, ManyStoragesAreOneRowOfTheSameCells) {
  const auto backpack = std::make_shared<Storage>(Storage::Settings{.Uid = "Backpack", .Size = 2});
  const auto chest = std::make_shared<Storage>(Storage::Settings{.Uid = "Chest", .Size = 1});
  SuperStorage all("All");
  all.Add(backpack);
  all.Add(chest);
  EXPECT_THROW(all.Add(std::make_shared<SuperStorage>("More")), std::invalid_argument);
  const CellRef kept = backpack->Cells()[1];
  kept->Put(log, 3);
  backpack->Resize(4);
  EXPECT_EQ(backpack->Cells()[1], kept);
  EXPECT_EQ(all.Length(), 3);
  all.Resize(0);
  EXPECT_EQ(all.Length(), 5);
  EXPECT_EQ(all.Find("Log"), kept.get());

  Listener listener;
  all.Listen(&listener, &Listener::OnChange);
  all.Listen(&listener, &Listener::OnChange);
  chest->Fire();
  all.Fire();
  EXPECT_EQ(listener.heard, 3);
}

TEST(Items, NameOnlyWhatExists) {
  Items& items = engine::Asset<Items>("Items");
  EXPECT_EQ(items.Get("No such thing", false).GetUid(), "Nothing");
  EXPECT_FALSE(items.Get(core::ThingType{"None"}));
  EXPECT_GT(items.All().size(), 200u);
  EXPECT_GT(items.AllRecipes().size(), 100u);
  for (const Recipe& recipe : items.AllRecipes()) {
    EXPECT_TRUE(recipe.Result.Item) << recipe.Uid;
    for (const core::Ingredient& ingredient : recipe.Ingredients) {
      EXPECT_TRUE(ingredient.Item && ingredient.Amount > 0) << recipe.Uid;
      EXPECT_NE(ingredient.Item, recipe.Result.Item) << recipe.Uid;
    }
  }
  EXPECT_EQ(items.GetRecipe("ThatchFoundation")->Ingredients[1].Amount, 2);
  EXPECT_FALSE(items.GetAllTabs().empty());
}

}  // namespace storage_test
