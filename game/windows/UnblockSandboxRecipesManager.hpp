// The recipes that the player has bought for the sandbox.
#pragma once

#include "game/core/DataService.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/ui/Action.hpp"

namespace game::windows {

class UnblockSandboxRecipesManager : public engine::IInitializable {
 public:
  static constexpr const char* SAVE_KEY = "unblock.sandbox.recipes";

  void Initialize() override { _unblockedRecipes = _dataService.GetObject(SAVE_KEY, SaveValue()).Recipes; }

  int Cost() const { return _settings.CostUnblockSandboxRecipe; }
  /// Buys the recipe, or offers dublons if the player has too few.
  void Unblock(const std::string& recipe, ui::Action onSuccess) {
    _dublons.DublonSubtract.Fire({.Value = Cost(),
                                  .OnEnough =
                                      [=, this] {
                                        _unblockedRecipes.push_back(recipe);
                                        _dataService.SetObject(SAVE_KEY, SaveValue{_unblockedRecipes});
                                        _dataService.Save(false);
                                        ui::Do(onSuccess);
                                      },
                                  .Placement = "sandbox_recipe"});
  }
  bool IsRecipeUnblock(const std::string& recipe) const {
    return std::find(_unblockedRecipes.begin(), _unblockedRecipes.end(), recipe) != _unblockedRecipes.end();
  }

 private:
  struct SaveValue {
    std::vector<std::string> Recipes;
    FIELDS(SaveValue, Recipes)
  };

  core::IDataService& _dataService = engine::Bound();
  core::DublonSignals& _dublons = engine::Bound();
  const core::ExtraSettings& _settings = engine::Bound();
  std::vector<std::string> _unblockedRecipes;
};

}  // namespace game::windows
