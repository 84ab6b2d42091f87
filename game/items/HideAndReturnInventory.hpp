// The sandbox has an inventory of its own, but there is one set of storages. What the ordinary game's hold is
// in the player's record; what the sandbox's hold is put away here.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/ContainersFactory.hpp"

namespace game::items {

class HideAndReturnInventoryManager {
 public:
  void Save() { _dataService.SetList(KEY, _containers.SaveStorages()); }
  /// The first visit begins with what the player has in the ordinary game.
  void Load() {
    if (const auto hidden = _dataService.GetList<core::StorageJson>(KEY)) _containers.LoadStorages(*hidden);
  }

 private:
  static constexpr const char* KEY = "hide.inventory.Sandbox";

  core::IDataService& _dataService = engine::Bound();
  ContainersFactory& _containers = engine::Bound();
};

}  // namespace game::items
