#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/items/PlayerBackpacksManager.hpp"

namespace game::world {

/// Whether the player has what an island asks for before one sails there: on the dove or at hand.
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
