#include "game/stations/RecipeRules.hpp"

#include <climits>

#include "engine/base/Text.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/stations/StationManager.hpp"

namespace game::stations {
namespace {

using core::SaveSwitches;

constexpr char kDublon[] = "Dublon";

/// Whether the player can have any number of these, as of all buildings in free building.
bool IsEndless(const items::Item& item) {
  return SaveSwitches::SandboxEnabled && item.Kind == items::ThingClass::Build;
}

}  // namespace

bool RecipeRules::IsNecessaryBuilding(const items::Recipe& recipe) const {
  return recipe.Requirement.empty() || _builder.IsItemAlreadyBuild(recipe.Requirement);
}

bool RecipeRules::IsLevelEnough(const items::Recipe& recipe) const {
  if (SaveSwitches::SandboxEnabled) return true;
  const save::PlayerJson* const player = _players.GetPlayerJson();
  return player && player->Level + 1 >= recipe.Level;
}

bool RecipeRules::IsLocked(const items::Recipe& recipe) const {
  if (!SaveSwitches::SandboxEnabled || _unblocked.Cost() == 0) return false;
  constexpr int kOpen = 4;
  const auto tab = _items.GetRecipesByTab(recipe.Type);
  const auto end = tab.size() > kOpen ? tab.begin() + kOpen : tab.end();
  return std::find(tab.begin(), end, &recipe) == end && !_unblocked.IsRecipeUnblock(recipe.Uid);
}

std::string RecipeRules::WhyLater(const items::Recipe& recipe) const {
  if (IsLocked(recipe)) return _localization.Get("Lock.Sandbox.Building");
  if (SaveSwitches::SandboxEnabled) return "";
  const bool isFree = IsFreeInLesson(recipe.Result.Thing.Uid);
  if (!core::Lessons::TutorialDone && !isFree)
    return _localization.Get(_crafted.IsContain(recipe.Uid) ? "Available.After.Tutorial" : "Finish.Quest");
  if (!IsNecessaryBuilding(recipe))
    return _localization.Get("Recipe.Required") + " " + _localization.Get(recipe.Requirement, "Name");
  if (isFree || IsLevelEnough(recipe)) return "";
  return _localization.Get("Need", "Level") + " " + std::to_string(recipe.Level);
}

bool RecipeRules::IsAlreadyHad(const items::Recipe& recipe) const {
  const items::Item* const item = recipe.Result.Item;
  if (!item || !item->Single || IsEndless(*item)) return false;
  return IsOwned(item->GetUid()) || _stationManager.FindInChests(item->GetUid()).first > 0;
}

std::string RecipeRules::WhyNot(const items::Recipe& recipe) const {
  const std::string why = IsLocked(recipe) ? "" : WhyLater(recipe);
  return why.empty() && IsAlreadyHad(recipe) ? _localization.Get("Craft.Have") : why;
}

bool RecipeRules::IsFree(const items::Recipe& recipe) const {
  return SaveSwitches::SandboxEnabled || IsFreeInLesson(recipe.Result.Thing.Uid);
}

std::vector<core::Ingredient> RecipeRules::Price(const items::Recipe& recipe) const {
  const int dublons = IsLocked(recipe) ? _unblocked.Cost() : CostRecipeForDublons(recipe, false);
  if (dublons >= 0) return {{{kDublon}, &_items.Get(kDublon), dublons}};
  std::vector<core::Ingredient> price;
  if (IsFree(recipe)) return price;
  std::ranges::copy_if(recipe.Ingredients, std::back_inserter(price), &core::Ingredient::Item);
  return price;
}

int RecipeRules::Owned(const core::Ingredient& ingredient) const {
  if (!ingredient.Thing.Is(kDublon)) return _backpacks.GetLargeBackpack()->Count(ingredient.Thing);
  const save::PlayerJson* const player = _players.GetPlayerJson();
  return player ? player->Dublon : 0;
}

bool RecipeRules::HasIngredients(const items::Recipe& recipe) const {
  return std::ranges::all_of(Price(recipe),
                             [this](const core::Ingredient& each) { return Owned(each) >= each.Amount; });
}

int RecipeRules::HowMany(const items::Recipe& recipe) const {
  constexpr int kNoEnd = 1000;
  const std::string& uid = recipe.Result.Thing.Uid;
  if (IsEndless(*recipe.Result.Item)) return kNoEnd;
  if (IsFreeInLesson(uid)) return core::Lessons::TutorialStationCount;
  if (recipe.Result.Item->Kind != items::ThingClass::Build) return recipe.Result.Amount;
  if (recipe.Result.Item->Single || _stations.Contains(uid) || CostRecipeForDublons(recipe, false) >= 0)
    return 1;
  int most = INT_MAX;
  for (const core::Ingredient& each : Price(recipe))
    if (each.Amount > 0) most = std::min(most, Owned(each) / each.Amount);
  return std::max(most, 1);
}

bool RecipeRules::IsOwned(const std::string& uid) const {
  return _builder.IsItemAlreadyBuild(uid) || _belt.Contains(uid) || _equipment.Contains(uid) ||
         _backpacks.GetLargeBackpack()->Contains(uid);
}

bool RecipeRules::IsFreeInLesson(const std::string& uid) const {
  return core::Lessons::IsFreeInLesson(uid) && (!IsOwned(uid) || engine::Contains(uid, "Foundation"));
}

int RecipeRules::CostRecipeForDublons(const items::Recipe& recipe, bool afterBuild) const {
  const auto& prices = recipe.Ingredients;
  if (SaveSwitches::SandboxEnabled || prices.empty() || !prices.front().Thing.Is(kDublon)) return -1;
  const auto all = _builder.GetAll();
  auto built = std::count_if(all.begin(), all.end(), [&](const construction::NewBuildFullValue& building) {
    return building.Value->Uid == recipe.Result.Thing.Uid;
  });
  if (afterBuild && built > 0) --built;
  return prices[std::min<size_t>(built, prices.size() - 1)].Amount;
}

}  // namespace game::stations
