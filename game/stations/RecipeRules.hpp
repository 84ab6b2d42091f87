// What stands between the player and a recipe, beside its ingredients.
#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/CraftSaver.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/ui/Localization.hpp"
#include "game/windows/UnblockSandboxRecipesManager.hpp"

namespace game::stations {

class RecipeRules {
 public:
  /// The construction that it requires stands on the dove.
  bool IsNecessaryBuilding(const items::Recipe& recipe) const;
  bool IsLevelEnough(const items::Recipe& recipe) const;
  /// While they have a price there, only the first four of each tab are free.
  bool IsOpenInSandbox(const items::Recipe& recipe) const;
  /// Why the player has to wait for it: a lesson, what has to be built first, or the level; "" when nothing
  /// is in the way.
  std::string WhyLater(const items::Recipe& recipe) const;
  /// Of some things there is only one.
  bool IsAlreadyHad(const items::Recipe& recipe) const;
  /// Why it can't be built: as above, or the only one is there.
  std::string WhyNot(const items::Recipe& recipe) const;
  bool HasIngredients(const items::Recipe& recipe);
  /// One stands on the dove or is carried.
  bool IsOwned(const std::string& uid) const;
  /// A lesson has the player make it for nothing: the first, but of floors all that it asks for.
  bool IsGift(const std::string& uid) const;
  /// What the next one costs in the premium currency, -1 when it takes things instead. Each building may cost
  /// more than the one before. `afterBuild`: the one that has just been built is to be paid.
  int CostRecipeForDublons(const items::Recipe& recipe, bool afterBuild) const;

 private:
  ui::LocalizationManager& _localization = engine::Bound();
  construction::NewBuildProxyHelper& _builder = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  const items::Items& _items = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  const items::StackContainer &_belt = engine::Bound("Belt"), &_equipment = engine::Bound("Equipment");
  windows::UnblockSandboxRecipesManager& _unblocked = engine::Bound();
  const core::CraftSaver& _crafted = engine::Bound();
};

}  // namespace game::stations
