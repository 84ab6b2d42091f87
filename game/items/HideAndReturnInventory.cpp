#include "game/items/HideAndReturnInventory.hpp"

#include <algorithm>

namespace game::items {
namespace {

std::string KeyOf(HideAndReturnPlace place) { return "hide.inventory." + std::string(engine::NameOf(place)); }

}  // namespace

void HideAndReturnInventoryManager::Fire(HideAndReturnPlace current, HideAndReturnPlace old,
                                         const Storages& storages) {
  Hide(old, storages);
  Return(current, storages);
}

void HideAndReturnInventoryManager::Hide(HideAndReturnPlace place, const Storages& storages) {
  std::vector<StorageJson> hidden;
  for (const auto& [uid, storage] : storages) {
    hidden.push_back({uid, {}});
    for (const CellRef& cell : storage->Cells()) hidden.back().C.push_back(ToData(*cell));
  }
  _dataService.SetList(KeyOf(place), hidden);
  _dataService.Save(false);
}

void HideAndReturnInventoryManager::Return(HideAndReturnPlace place, const Storages& storages) {
  const auto hidden = _dataService.GetList<StorageJson>(KeyOf(place));
  if (!hidden) return;
  for (const StorageJson& saved : *hidden) {
    const auto storage = storages.find(saved.U);
    if (storage == storages.end()) continue;
    // Also what no inventory loses: it was put away too, and would be there twice.
    storage->second->Clear(true);
    const auto& cells = storage->second->Cells();
    for (size_t index = 0; index < std::min(cells.size(), saved.C.size()); ++index) {
      const CellData& data = saved.C[index];
      if (data.Q < 1 || !_items.Contains(data.U)) continue;
      cells[index]->Set(&_items.Get(data.U), data.Q, std::max(data.D, 0));
      cells[index]->SetBlocked(data.B);
    }
    storage->second->Fire();
  }
  _dataService.Delete(KeyOf(place));
}

}  // namespace game::items
