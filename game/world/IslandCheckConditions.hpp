#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/items/PlayerBackpacksManager.hpp"

namespace game::world {

/// Tells whether an item that an island requires stands on the dove or is carried by the player.
class IslandCheckConditions {
 public:
  bool Check(const std::string& item) {
    return _dove.IsBuild(item) || _backpacks.GetLargeBackpack()->Contains(item);
  }

 private:
  const construction::NewBuildProxyHelper& _dove = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
};

}  // namespace game::world
