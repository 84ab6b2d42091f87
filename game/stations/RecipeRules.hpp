// Tells whether the player can make a recipe, and what it costs. In free building all recipes are free, but
// some may have to be bought first.
#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/CraftSaver.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/stations/Stations.hpp"
#include "game/ui/Localization.hpp"
#include "game/windows/UnblockSandboxRecipesManager.hpp"

namespace game::stations {

class StationManager;

class RecipeRules {
 public:
  /// Whether the building that the recipe requires stands on the dove. True when it requires none.
  bool IsNecessaryBuilding(const items::Recipe& recipe) const;
  bool IsLevelEnough(const items::Recipe& recipe) const;
  /// Whether the recipe has to be bought in free building. While recipes have a price there, only the first
  /// four of each tab are open from the start.
  bool IsLocked(const items::Recipe& recipe) const;
  /// Why the recipe can't be made yet: a lesson, a building that it requires, the level, or a lock. "" when
  /// none of these is in the way.
  std::string WhyLater(const items::Recipe& recipe) const;
  /// Whether the player has this item already and may have only one.
  bool IsAlreadyHad(const items::Recipe& recipe) const;
  /// Why the recipe can't be built: as `WhyLater`, or because the player may have only one and has it. A lock
  /// is no reason, because building the piece buys its recipe.
  std::string WhyNot(const items::Recipe& recipe) const;
  bool IsFree(const items::Recipe& recipe) const;
  /// What the next piece costs, in items or in dublons.
  std::vector<core::Ingredient> Price(const items::Recipe& recipe) const;
  int Owned(const core::Ingredient& ingredient) const;
  bool HasIngredients(const items::Recipe& recipe) const;
  /// How many pieces the player gets at once. Of pieces such as walls, that is as many as there are
  /// ingredients for, but at least one to look at.
  int HowMany(const items::Recipe& recipe) const;
  /// Whether this item stands on the dove, or is carried or worn.
  bool IsOwned(const std::string& uid) const;
  /// Whether a lesson gives the player this item for free: only while the player has none, but foundations
  /// always.
  bool IsFreeInLesson(const std::string& uid) const;
  /// What the next piece costs in dublons, or -1 when dublons don't buy it. Each building may cost more than
  /// the one before. `afterBuild`: asks for the price of the one that has just been built.
  int CostRecipeForDublons(const items::Recipe& recipe, bool afterBuild) const;

 private:
  ui::LocalizationManager& _localization = engine::Bound();
  construction::NewBuildProxyHelper& _builder = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  const items::Items& _items = engine::Bound();
  const Stations& _stations = engine::Bound();
  const StationManager& _stationManager = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  const items::StackContainer &_belt = engine::Bound("Belt"), &_equipment = engine::Bound("Equipment");
  windows::UnblockSandboxRecipesManager& _unblocked = engine::Bound();
  const core::CraftSaver& _crafted = engine::Bound();
};

}  // namespace game::stations
