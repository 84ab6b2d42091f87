#include "game/items/AddInventory.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"

namespace game::items {

AddInventory::AddInventory() {
  engine::Bound<shop::InappRestoreManager>().Listen(shop::InappRestoreManager::kPockets, this,
                                                    [this](const store::Goods& goods) { OnRestore(goods); });
}

void AddInventory::Init() {
  _storages.clear();
  for (int index = 0; index < _extraSettings.AddInventoryQuantity; ++index)
    _storages.push_back(_containersFactory.Container("AddInventory" + std::to_string(index),
                                                     _extraSettings.AddInventorySize));
  _enabledLevel = _dataService.GetInt(SAVE_KEY);
}

std::vector<std::shared_ptr<IStorage>> AddInventory::GetEnabledStorages() const {
  const int enabled = std::clamp(_enabledLevel, 0, static_cast<int>(_storages.size()));
  return {_storages.begin(), _storages.begin() + enabled};
}

void AddInventory::AddInventoryLevel() {
  if (_enabledLevel >= _extraSettings.AddInventoryQuantity)
    return engine::LogError("Последний уровень доп.инвентаря уже активирован!");
  ++_enabledLevel;
  Save();
}

void AddInventory::Save() {
  _dataService.SetInt(SAVE_KEY, _enabledLevel);
  _dataService.Save(false);
}

void AddInventory::OnRestore(const store::Goods& goods) {
  const int bought = goods.Uid == "second_inventory" ? 1 : 2;
  if (bought <= _enabledLevel) return;
  _enabledLevel = bought;
  Save();
}

}  // namespace game::items
