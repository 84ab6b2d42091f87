/*
 * Works out how many of each thing the player should keep, and compares that with what he has.
 * Needs adds up the demand of recipes, station levels and station products. A Stock takes this
 * demand once, together with the contents of chests and backpack. Surplus subtracts one from the
 * other, and Superfluous and Cheapest use it to choose what may leave the backpack. A Stock does
 * not follow later changes, so a new one is needed after things have moved. IsWithinReach stands
 * apart and searches recipes recursively for a way to get a thing.
 */
#include "commands/autoplayer/Stock.hpp"

#include <algorithm>

#include "commands/autoplayer/Queries.hpp"
#include "commands/autoplayer/Stations.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/IslandsSystem.hpp"
#include "game/world/IslandTables.hpp"
#include "game/world/ResOnIslandData.hpp"

namespace autoplayer {

using namespace game;
using items::Item, items::Recipe, items::RecipeClass;

namespace {

constexpr int kMeals = 8;  // of each kind

/// How many to keep although nothing needs them: some of each meal and of rare materials.
int Least(const Item& item) {
  // Resources and trash count as rare from Cost 3: one with Cost 3 gives 6, one with Cost 2 gives
  // 0.
  constexpr int kRare = 3, kKept = 6;
  if (item.Use == items::ThingUse::Consume) return kMeals;
  const bool isStuff = item.Kind == items::ThingClass::Resources || item.Kind == items::ThingClass::Trash;
  return isStuff && item.Cost >= kRare ? kKept : 0;
}

/// Whether the player should make this, by now or at the next level. Most things are made only once.
bool IsMissing(const Recipe& recipe, const std::set<std::string>& built) {
  constexpr int kSoon = 1;  // levels
  if (recipe.Level > Level() + kSoon) return false;
  const items::ThingUse use = Things().Get(recipe.Result.Thing.Uid).Use;
  const bool wearsOut = use == items::ThingUse::Axe || use == items::ThingUse::PickAxe;
  // Axes and pickaxes stay missing even when owned, so the needs keep the ingredients for a
  // replacement.
  if (recipe.Kind == RecipeClass::Items)
    return recipe.Result.Thing.Uid != "Rope" && (wearsOut || !Owns(recipe.Uid));
  // A small chest is asked for again however many stand already; other buildings only until the
  // first is built.
  return recipe.Uid == "SmallChest" || !built.contains(recipe.Uid);
}

/// Whether the thing is a small backpack or clothes, and the player wears something as good.
bool IsOutgrown(const Item& item) {
  if (item.GetUid() == "StartBackpack")
    return GetService<items::PlayerBackpacksManager>().SelectedBackpack != nullptr;
  using enum items::ThingClass;
  // Asks NewClothes about a load of just this one piece. An empty answer means that it would not
  // improve on what is worn.
  return (item.Kind == Hat || item.Kind == Cape || item.Kind == Pants || item.Kind == Boots) &&
         Wears(item.Kind) && NewClothes({{item.GetUid(), 1}}).empty();
}

/// Whether the thing may be thrown away. The player keeps buildings, things of the story, and single pieces
/// such as tools.
bool IsThrowable(const Item& item) {
  // Tools have a stack size of 1 and fail here, while outgrown clothes and the first backpack pass
  // in spite of it.
  return item.IsDesctructable && (item.StackSize > 1 || IsOutgrown(item)) &&
         item.Kind != items::ThingClass::Build && item.Kind != items::ThingClass::Unusual;
}

}  // namespace

std::map<std::string, int> Needs() {
  std::map<std::string, int> needs;
  const auto add = [&](const std::vector<core::Ingredient>& price, int times) {
    for (const core::Ingredient& need : price) needs[need.Thing.Uid] += need.Amount * times;
  };
  const std::set<std::string> built = Built();
  for (const Recipe& recipe : Things().AllRecipes())
    if (IsMissing(recipe, built)) add(recipe.Ingredients, 1);
  for (const auto& station : GetService<stations::StationManager>().GetAllStations()) {
    if (const auto price = PriceOfLevel(*station)) add(*price, 1);
    // Looks one station level ahead and plans three rounds of each product: a recipe that consumes
    // 4 adds 12.
    for (const StationRecipe& recipe : station->Type->Recipes)
      if (recipe.Level <= station->GetLevel() + 1) add(recipe.Consume, 3);
  }
  // The sums are cut to one stack, or to 16 for meals, so that many recipes with the same
  // ingredient don't fill the chests. Demands of 10, 5 and 20 make 35, but with a stack size of 20
  // only 20 remain.
  for (auto& [thing, number] : needs) {
    const Item& item = Things().Get(thing);
    number = std::min(number, item.Use == items::ThingUse::Consume ? 2 * kMeals : item.StackSize);
  }
  return needs;
}

// Reads backpack and chests anew at each call, unlike a Stock.
int Owned(const std::string& thing) {
  const auto stored = Stored();
  const auto found = stored.find(thing);
  return Count(thing) + (found == stored.end() ? 0 : found->second);
}

namespace {

/// Whether the map shows the thing on an island that is open at the player's level.
bool IsOnIslands(const std::string& thing) {
  return std::ranges::any_of(GetService<map::IslandsSystem>().Islands(), [&](const map::ModelIsland& island) {
    const auto known = GetService<world::ResOnIslandData>().GetShowInWindowResForIsland(island.Island());
    return GetService<world::Islands>().Get(island.Island()).NeedPlayerLevel <= Level() &&
           std::ranges::count(known, thing) > 0;
  });
}

// Tries the cheap answers first, then the recipe, then the stations. `steps` is how many more
// layers of making are allowed; it ends the recursion when recipes need each other in a circle.
// With 0 left, a thing still counts if it is owned, floats or lies on an island, but its
// ingredients are no longer followed.
bool IsWithinReach(const std::string& thing, int steps) {
  if (Owned(thing) > 0 || Floats(thing) || IsOnIslands(thing)) return true;
  const auto isReached = [=](const core::Ingredient& need) {
    return steps > 0 && IsWithinReach(need.Thing.Uid, steps - 1);
  };
  const Recipe* const recipe = Things().GetRecipeWithResultItem(thing);
  if (recipe && IsOpen(*recipe) && std::ranges::all_of(recipe->Ingredients, isReached)) return true;
  const auto& stations = GetService<stations::StationManager>().GetAllStations();
  return std::ranges::any_of(stations, [&](const auto& station) {
    return std::ranges::any_of(station->Type->Recipes, [&](const StationRecipe& work) {
      // Work that consumes nothing must be ruled out first, since all_of is true for an empty list
      // and would call its product reachable.
      return !work.Consume.empty() && work.Product()->Thing.Uid == thing &&
             work.Level <= station->GetLevel() + 1 && std::ranges::all_of(work.Consume, isReached);
    });
  });
}

}  // namespace

bool IsWithinReach(const std::string& thing) {
  constexpr int kSteps = 4;
  return IsWithinReach(thing, kSteps);
}

Stock::Stock() : _needs(Needs()), _owned(Stored()) {
  // The index operator starts things that are not in a chest at 0 before adding the carried
  // number.
  for (const auto& [thing, number] : Carried()) _owned[thing] += number;
}

int Stock::Surplus(const std::string& thing) const {
  const auto owned = _owned.find(thing), need = _needs.find(thing);
  // The larger of need and least stock counts, not their sum. With 10 owned, a need of 4 and a
  // least of 6 the surplus is 4; with a need of 12 it is -2.
  return (owned == _owned.end() ? 0 : owned->second) -
         std::max(need == _needs.end() ? 0 : need->second, Least(Things().Get(thing)));
}

std::string Stock::Superfluous() const {
  std::string most;
  for (const auto& [thing, number] : Carried()) {
    const Item& item = Things().Get(thing);
    // The surplus must cover the cell that would go, and half a stack as well. With a stack size
    // of 20, 5 spare pieces of 5 carried stay, as 5 is below 10, while 20 spare of 30 may go.
    if (!IsThrowable(item) || Surplus(thing) < std::min(number, item.StackSize) ||
        Surplus(thing) < item.StackSize / 2)
      continue;
    if (most.empty() || Surplus(thing) > Surplus(most)) most = thing;
  }
  return most;
}

std::string Stock::Cheapest(const std::set<std::string>& kept) const {
  std::string cheapest;
  int least = 1 << 30;
  for (const auto& [thing, number] : Carried()) {
    const Item& item = Things().Get(thing);
    // Only the part of the cell that the surplus doesn't cover counts as lost. With 30 carried, a
    // stack size of 20 and Cost 2, a surplus of 15 loses 5 pieces, worth 10; a surplus below 0 is
    // clamped and loses the whole cell, worth 40.
    const int cell = std::min(number, item.StackSize),
              lost = item.Cost * (cell - std::clamp(Surplus(thing), 0, cell));
    if (!IsThrowable(item) || kept.contains(thing) || lost >= least) continue;
    least = lost;
    cheapest = thing;
  }
  return cheapest;
}

}  // namespace autoplayer
