#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/items/PlayerBackpacksManager.hpp"

namespace game::world {

/// Finds useful loot for players who have not yet built every workshop.
class UsefulDropManager {
 public:
  /// What the next workshop takes. Empty when the player carries all of that, or has every workshop.
  std::vector<items::ItemForAdd> GetIfNeededUsefulItems();
  std::string BuildingForBuild() const;  // the next workshop; "" when all are built
  bool PlayerAlreadyHasAllThings(const items::Recipe& recipe) {
    return _backpacks.GetLargeBackpack()->IsEnoughResourcesForRecipe(recipe);
  }

 private:
  const items::Items& _items = engine::Bound();
  const construction::NewBuildProxyHelper& _dove = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
};

}  // namespace game::world
