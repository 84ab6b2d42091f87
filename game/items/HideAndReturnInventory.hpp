// The sandbox has an inventory of its own, but uses the same storages. The player's record keeps the
// inventory of the ordinary game, and this class that of the sandbox.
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
