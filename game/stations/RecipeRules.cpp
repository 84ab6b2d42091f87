#include "game/stations/RecipeRules.hpp"

#include "engine/base/Text.hpp"
#include "game/core/Lessons.hpp"

namespace game::stations {
namespace {

constexpr char kDublon[] = "Dublon";

}  // namespace

bool RecipeRules::IsNecessaryBuilding(const items::Recipe& recipe) const {
  return recipe.Requirement.empty() || _builder.IsItemAlreadyBuild(recipe.Requirement);
}

bool RecipeRules::IsLevelEnough(const items::Recipe& recipe) const {
  const save::PlayerJson* const player = _players.GetPlayerJson();
  return player && player->Level + 1 >= recipe.Level;
}

std::string RecipeRules::WhyLater(const items::Recipe& recipe) const {
  const bool isGift = IsGift(recipe.Result.Thing.Uid);
  if (!core::Lessons::TutorialDone && !isGift)
    return _localization.Get(_crafted.IsContain(recipe.Uid) ? "Available.After.Tutorial" : "Finish.Quest");
  if (!IsNecessaryBuilding(recipe))
    return _localization.Get("Recipe.Required") + " " + _localization.Get(recipe.Requirement, "Name");
  if (isGift || IsLevelEnough(recipe)) return "";
  return _localization.Get("Need", "Level") + " " + std::to_string(recipe.Level);
}

bool RecipeRules::IsAlreadyHad(const items::Recipe& recipe) const {
  return recipe.Result.Item && recipe.Result.Item->Single && IsOwned(recipe.Result.Thing.Uid);
}

std::string RecipeRules::WhyNot(const items::Recipe& recipe) const {
  const std::string why = WhyLater(recipe);
  return why.empty() && IsAlreadyHad(recipe) ? _localization.Get("Craft.Have") : why;
}

bool RecipeRules::IsOpenInSandbox(const items::Recipe& recipe) const {
  if (_unblocked.Cost() == 0) return true;
  constexpr int kFree = 4;
  const auto tab = _items.GetRecipesByTab(recipe.Type);
  const auto end = tab.size() > kFree ? tab.begin() + kFree : tab.end();
  return std::find(tab.begin(), end, &recipe) != end || _unblocked.IsRecipeUnblock(recipe.Uid);
}

bool RecipeRules::HasIngredients(const items::Recipe& recipe) {
  if (const int cost = CostRecipeForDublons(recipe, false); cost >= 0) {
    const save::PlayerJson* const player = _players.GetPlayerJson();
    return player && player->Dublon >= cost;
  }
  const auto backpack = _backpacks.GetLargeBackpack();
  return std::all_of(recipe.Ingredients.begin(), recipe.Ingredients.end(), [&](const core::Ingredient& each) {
    return backpack->Count(each.Thing) >= each.Amount;
  });
}

bool RecipeRules::IsOwned(const std::string& uid) const {
  return _builder.IsItemAlreadyBuild(uid) || _belt.Contains(uid) || _equipment.Contains(uid) ||
         _backpacks.GetLargeBackpack()->Contains(uid);
}

bool RecipeRules::IsGift(const std::string& uid) const {
  return core::Lessons::IsGift(uid) && (!IsOwned(uid) || engine::Contains(uid, "Foundation"));
}

int RecipeRules::CostRecipeForDublons(const items::Recipe& recipe, bool afterBuild) const {
  const auto& prices = recipe.Ingredients;
  if (prices.empty() || !prices.front().Thing.Is(kDublon)) return -1;
  const auto all = _builder.GetAll();
  auto built = std::count_if(all.begin(), all.end(), [&](const construction::NewBuildFullValue& building) {
    return building.Value->Uid == recipe.Result.Thing.Uid;
  });
  if (afterBuild && built > 0) --built;
  return prices[std::min<size_t>(built, prices.size() - 1)].Amount;
}

}  // namespace game::stations
