// What stands between the player and a recipe. In free building that is nothing, but for recipes that are to
// be bought there first.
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
  /// The construction that it requires stands on the dove.
  bool IsNecessaryBuilding(const items::Recipe& recipe) const;
  bool IsLevelEnough(const items::Recipe& recipe) const;
  /// Free building sells it. While recipes have a price there, only the first four of each tab are open.
  bool IsLocked(const items::Recipe& recipe) const;
  /// Why the player has to wait for it: a lesson, what has to be built first, the level, or a lock; "" when
  /// nothing is in the way.
  std::string WhyLater(const items::Recipe& recipe) const;
  /// Of some things there is only one.
  bool IsAlreadyHad(const items::Recipe& recipe) const;
  /// Why it can't be built: as above, or the only one is there. Building it opens a lock.
  std::string WhyNot(const items::Recipe& recipe) const;
  bool IsFree(const items::Recipe& recipe) const;
  /// What the next one takes, also in the premium currency.
  std::vector<core::Ingredient> Price(const items::Recipe& recipe) const;
  int Owned(const core::Ingredient& ingredient) const;
  bool HasIngredients(const items::Recipe& recipe) const;
  /// How many the player gets at once: of what is built in numbers, as many as there are ingredients for, but
  /// at least the one that is looked at.
  int HowMany(const items::Recipe& recipe) const;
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
  const Stations& _stations = engine::Bound();
  const StationManager& _stationManager = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  const items::StackContainer &_belt = engine::Bound("Belt"), &_equipment = engine::Bound("Equipment");
  windows::UnblockSandboxRecipesManager& _unblocked = engine::Bound();
  const core::CraftSaver& _crafted = engine::Bound();
};

}  // namespace game::stations
