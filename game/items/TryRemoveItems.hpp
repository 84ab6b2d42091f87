// Before an action takes ingredients it asks whether they are there:
//   _tryRemoveItems.Fire({.Ingredients = recipe.Ingredients, .OnEnough = [this] { Craft(); }});
#pragma once

#include <functional>
#include <vector>

#include "engine/container/Signal.hpp"
#include "game/core/Ingredient.hpp"

namespace game::items {

struct IngredientData {
  std::vector<core::Ingredient> Ingredients;
  /// Runs at once when the player has everything, or after the rest was bought. It has to take the
  /// ingredients itself.
  std::function<void()> OnEnough = nullptr;
  std::string Placement = "", RecipeUid = "";
};

struct TryRemoveItems : engine::Signal<IngredientData> {};

}  // namespace game::items
