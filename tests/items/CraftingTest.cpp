/*
 * Crafts a rope through the queue and watches the badge that counts what the player can newly
 * make. The first test takes away tools, ingredients and room in turn and asks Check after each
 * change. The second fires the signals for new things and opened tabs and reads the badge after
 * each one.
 */
#include "engine/scene/Template.hpp"
#include "game/core/Lessons.hpp"
#include "game/items/CraftCounter.hpp"
#include "game/items/CraftingQueue.hpp"
#include "tests/items/ItemsFixture.hpp"

namespace crafting_test {

using namespace game;
using namespace game::items;

struct Crafting : ItemsFixture {
  // The members below are set before this body runs, so the backpack is fetched before the game
  // loads.
  Crafting() { Game().Load(); }

  const Recipe& recipe = *items.GetRecipe("Rope");
  const std::shared_ptr<StackContainer> backpack = Get<PlayerBackpacksManager>().GetLargeBackpack();

  void PutIngredientsFor(const Recipe& made, int amount) {
    for (const core::Ingredient& each : made.Ingredients) backpack->Put(each.Thing, each.Amount * amount);
  }
};

TEST_F(Crafting, NeedsToolsIngredientsAndRoom) {
  auto& queue = Get<CraftingQueue>();
  backpack->ClearAll();
  PutIngredientsFor(recipe, 1);
  EXPECT_TRUE(queue.Check(recipe, 1));
  EXPECT_FALSE(queue.Check(recipe, 2));
  Recipe withTool = recipe;
  withTool.Tools = {{"Hammer"}, {"Axe"}};
  EXPECT_FALSE(queue.Check(withTool, 1));
  // An axe without a hammer turns the answer from no to yes.
  backpack->Put({"Axe"}, 1);
  EXPECT_TRUE(queue.Check(withTool, 1));

  queue.Apply(recipe);
  const auto belt = Get<ContainersFactory>().Belt();
  Cell* const made = belt->Find(recipe.Result.Thing);  // a made tool goes to the belt
  ASSERT_TRUE(made);
  EXPECT_EQ(made->Quantity(), recipe.Result.Amount);
  EXPECT_EQ(backpack->Count(recipe.Ingredients[0].Thing), 0);

  // The ingredients go in before the axes take the remaining room, so that room is all that can be
  // missing at the last Check.
  PutIngredientsFor(recipe, 1);
  while (backpack->Put({"Axe"}, 1)) {
  }
  // A cell with some rope could take more of it, so it is emptied first and then filled with an
  // axe like the others.
  made->Reset();
  for (const CellRef& cell : belt->Cells())
    if (cell->IsEmpty()) cell->Put(items.Get("Axe"), 1);
  EXPECT_FALSE(queue.Check(recipe, 1));
}

TEST_F(Crafting, IsCountedUntilItsTabWasSeen) {
  core::Lessons::TutorialDone = true;
  backpack->ClearAll();
  engine::Object& counter = engine::Instantiate(*scene, engine::TemplateFromText(R"({
    "use": "Widgets/CraftCounter", "CraftCounter": {"_tabs": ["Decorative", "Dove"]}
  })"));
  engine::Object& badge = *counter.Child("Badge");
  const auto shown = [&] {
    return badge.IsActive() ? badge.Child("Label")->Find<engine::Label>()->GetText() : "none";
  };
  const auto give = [&](ItemsForAdd given) { Get<core::AddItemGroup>().Fire({.Items = std::move(given)}); };
  EXPECT_EQ(shown(), "none");
  give({{"PalmLeaf", 4}, {"Log", 2}});  // for a rope or a foundation; recipes of higher levels don't count
  EXPECT_EQ(shown(), "2");
  core::Lessons::TutorialDone = false;  // a lesson allows neither recipe
  // An empty gift adds nothing, but its signal makes the counter count again under the changed
  // conditions.
  give({});
  EXPECT_EQ(shown(), "none");
  core::Lessons::TutorialDone = true;
  auto place = std::make_shared<core::Observable<core::PositionType>>("PlayerPosition", true);
  Get<core::ObserverManager>().RegisterObservable(place);
  // On the island one of the two recipes no longer counts.
  place->SetValue(core::PositionType::Island);
  give({});
  EXPECT_EQ(shown(), "1");
  Get<core::TabSwitchNow>().Fire("Decorative", true);
  EXPECT_EQ(shown(), "none");
  // Recipes seen in the open tab stay seen: another gift doesn't bring them back, and the rope
  // below adds just the axe.
  give({{"Trash", 4}});
  EXPECT_EQ(shown(), "none");
  give({{"Rope", 1}});  // now the player can make an axe
  EXPECT_EQ(shown(), "1");
}

}  // namespace crafting_test
