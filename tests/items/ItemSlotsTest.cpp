#include <gmock/gmock.h>

#include "engine/scene/Asset.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/RecipeSlots.hpp"
#include "game/stations/StationDisplays.hpp"
#include "game/stations/StationSlots.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace item_slots_test {

using namespace game;
using namespace game::ui;

struct ItemSlots : TouchedScreen {
  static const std::string& Text(const engine::Component& owner, const std::string& path) {
    return owner.Owner().At(path)->Find<engine::Label>()->GetText();
  }
  static bool IsSeen(const engine::Component& owner, const std::string& path) {
    return owner.Owner().At(path)->IsActive();
  }
  stations::StationRecipe Recipe(const std::string& uid) const {
    const items::Recipe& recipe = *items.GetRecipe(uid);
    return {.Uid = uid, .Consume = recipe.Ingredients, .Result = {recipe.Result}};
  }

  items::Items& items = engine::Asset<items::Items>("Items");
};

TEST_F(ItemSlots, ASlotTellsWhatIsMissing) {
  auto& slot = Show<items::UIUpgradableResultSlot>(R"({"use": "Widgets/ResultSlot"})");
  const struct {
    int count, current;
    const char* text;
  } cases[] = {{5, -1, "5"},
               {0, 3, ""},
               {5, 2, "<color=#ff8466>2</color><size=18><color=#bdbdbd>/5</color></size>"},
               {5, 7, "7<size=18><color=#bdbdbd>/5</color></size>"}};
  for (const auto& [count, current, text] : cases) {
    slot.Set(items.Get("Plank"), count, false, current);
    EXPECT_EQ(Text(slot, "Count"), text);
  }
  const engine::Image& plate = *slot.Owner().Child("Placeholder")->Find<engine::Image>();
  items::Item bare = items.Get("Plank");
  bare.BackgroundIcon = "";
  slot.Set(bare, 1, true, -1);
  EXPECT_EQ(plate.Sprite->name, "gray-icons");
  slot.Set(bare, 1, false, -1);
  EXPECT_FALSE(plate.IsEnabled());
}

TEST_F(ItemSlots, APlaceOfAStationShowsHowFarItIs) {
  auto& slot = Show<stations::UIBonfireProgressSlot>(R"({"use": "Widgets/ProgressSlot"})");
  const struct {
    stations::CellState state;
    std::vector<std::string> seen;
  } cases[] = {{stations::CellState::Locked, {"Background", "Lock", "Buy"}},
               {stations::CellState::Empty, {"Background"}},
               {stations::CellState::Producing, {"Background", "Plate", "Timer", "SpeedUp"}},
               {stations::CellState::Ready, {"Ready", "Take"}}};
  for (const auto& [state, seen] : cases) {
    slot.SetState(state);
    for (const char* part :
         {"Background", "Ready", "Plate", "Lock", "Timer", "Buy", "FirstBuy", "Take", "SpeedUp"})
      EXPECT_EQ(IsSeen(slot, part), std::count(seen.begin(), seen.end(), part) > 0)
          << engine::NameOf(state) << " " << part;
  }
  slot.SetTimer(3725);
  EXPECT_EQ(Text(slot, "Timer"), "62:05");
  slot.SetTimer(24 * 3600 + 3661);  // whole days aren't shown
  EXPECT_EQ(Text(slot, "Timer"), "61:01");
  slot.SetCostBuy(25, true);  // this place isn't for sale
  EXPECT_FALSE(IsSeen(slot, "FirstBuy"));
  slot.SetState(stations::CellState::Locked);
  slot.SetCostBuy(25, false);
  EXPECT_EQ(Text(slot, "Buy/Label"), "25");
  slot.SetCostBuy(25, true);
  EXPECT_TRUE(IsSeen(slot, "FirstBuy"));
  EXPECT_FALSE(IsSeen(slot, "Buy"));
}

TEST_F(ItemSlots, ARecipeTellsWhatItTakesAndDoes) {
  auto& display = Show<stations::UIUpgradableResultDisplay>(R"({"use": "Widgets/StationRecipe"})");
  const auto stock = std::make_shared<items::Storage>(items::Storage::Settings{.Uid = "Stock", .Size = 2});
  stock->Cells()[0]->Put(items.Get("PalmLeaf"), 4);
  const items::StackContainer container(items, stock);
  display.SetRecipe(Recipe("Rope"), container, {});
  EXPECT_THAT(Text(display, "Recipe/Input1/Count"), testing::StartsWith("4<"));
  EXPECT_FALSE(IsSeen(display, "Recipe/Input2"));
  EXPECT_FALSE(IsSeen(display, "Effects"));
  display.SetRecipe(Recipe("Axe"), container, {{"", "sword", "10"}});
  EXPECT_TRUE(IsSeen(display, "Recipe/Input2"));
  EXPECT_TRUE(IsSeen(display, "Effects/1"));
  EXPECT_FALSE(IsSeen(display, "Effects/2"));
}

TEST_F(ItemSlots, AStationShowsItsNextLevel) {
  auto& level = Show<stations::UIUpgradableDisplay>(R"({"use": "Widgets/StationUpgrade"})");
  int upgrades = 0;
  level.Listen([&] { ++upgrades; }, nullptr);
  level.SetProgress(1, true);
  EXPECT_FALSE(IsSeen(level, "SpeedUp"));
  auto& upgrade = *level.Owner().Child("Upgrade")->Find<UISimpleButton>();
  for (const bool mayUpgrade : {false, true}) {
    level.EnableUpgradeButton(mayUpgrade);
    upgrade.Click();
    EXPECT_EQ(upgrades, mayUpgrade ? 1 : 0);
  }
  level.SetProgress(0.5f, true);
  EXPECT_TRUE(IsSeen(level, "SpeedUp"));
  EXPECT_FALSE(IsSeen(level, "Upgrade"));
  level.SetProgress(0.5f, false);
  EXPECT_FALSE(IsSeen(level, "SpeedUp"));
  level.SetMaxLevel();
  EXPECT_TRUE(IsSeen(level, "Level"));
  EXPECT_TRUE(IsSeen(level, "Highest"));
  EXPECT_FALSE(IsSeen(level, "Progress"));
}

TEST_F(ItemSlots, RecipesAreLockedUnlessTheyArePaidFor) {
  auto& slot = Show<items::UICraftRecipeStudiedSlot>(R"({"use": "Widgets/RecipeStudiedSlot"})");
  const struct {
    bool isAvailable, isPremium, isBought, isLocked, hasStar;
    float alpha;
  } cases[] = {{true, false, false, false, false, 1},
               {false, false, false, true, false, 0.5f},
               {false, true, false, false, true, 1},
               {false, true, true, false, false, 1}};
  for (const auto& [isAvailable, isPremium, isBought, isLocked, hasStar, alpha] : cases) {
    slot.Set("Axe", "stone-axe", isAvailable, isPremium, isBought, &items.Get("Axe"));
    EXPECT_EQ(IsSeen(slot, "Lock"), isLocked);
    EXPECT_EQ(IsSeen(slot, "Body/Back"), !isLocked);
    EXPECT_EQ(IsSeen(slot, "Red"), isLocked);
    EXPECT_EQ(IsSeen(slot, "Star"), hasStar);
    EXPECT_EQ(slot.Owner().Child("Body")->Find<engine::Group>()->Alpha, alpha);
  }
  core::SaveSwitches::SandboxEnabled = true;  // where nothing has to be studied
  slot.SetLock(true);
  EXPECT_FALSE(IsSeen(slot, "Red"));

  std::vector<int> chosen;
  slot.Flash(true);
  Press({540, 360});
  Release({540, 360});
  EXPECT_TRUE(IsSeen(slot, "Glow"));  // a press that nobody hears leaves the glow
  slot.Listen(7, [&](int index) { chosen.push_back(index); });
  Press({540, 360});
  Release({540, 360});
  EXPECT_FALSE(IsSeen(slot, "Glow"));
  EXPECT_THAT(chosen, testing::ElementsAre(7));
}

}  // namespace item_slots_test
