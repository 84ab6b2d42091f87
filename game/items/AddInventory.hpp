// The further inventories that the player can buy.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/shop/InappRestoreManager.hpp"

namespace game::items {

class AddInventory : public engine::Alive {
 public:
  static constexpr const char* SAVE_KEY = "add.storages.enabled";

  AddInventory();

  /// Makes the storages, and reads how many of them the player owns.
  void Init();
  int CurrentLevel() const { return _enabledLevel; }
  std::vector<std::shared_ptr<IStorage>> GetEnabledStorages() const;
  void AddInventoryLevel();
  void Save();

 private:
  /// Sets the level that was bought instead of adding to it, so that nothing counts twice.
  void OnRestore(const store::Goods& goods);

  ContainersFactory& _containersFactory = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  std::vector<std::shared_ptr<IStorage>> _storages;
  int _enabledLevel = 0;
};

}  // namespace game::items
