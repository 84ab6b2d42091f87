#include "game/items/PlayerBackpacksManager.hpp"

#include <algorithm>

namespace game::items {
namespace {

constexpr const char* kName = "Inventory";

void OpenCells(IStorage& storage, int open) {
  for (int index = 0; index < storage.Length(); ++index) storage.Cells()[index]->SetBlocked(index >= open);
}

}  // namespace

PlayerBackpacksManager::PlayerBackpacksManager() {
  Init();
  engine::Bound<core::PlayerBackpackActivate>().Listen(this, &PlayerBackpacksManager::OnBackpackActivate);
}

void PlayerBackpacksManager::Init() {
  _containersFactory.Backpack()->Name = kName;
  _pBackPacks.clear();
  for (const BackpackVariants& variant : _backpackSettings.GetVariants()) {
    const StorageRef storage = _containersFactory.Container(variant.Uid, BackpackVariants::MAX_SIZE);
    storage->Name = kName;
    OpenCells(*storage, variant.Size);
    _pBackPacks[variant.ItemUid] = storage;
  }
  LoadSelected();
  _addInventory.Init();
}

void PlayerBackpacksManager::LoadSelected() {
  _selected = _dataService.GetString(SAVE_KEY);
  SelectedBackpack = GetBackpack(_selected);
  _sizeExtend = std::clamp(_dataService.GetInt(SAVE_KEY2), 0, _backpackSettings.ExtendStorageMaxSize);
  ShowExtend();
}

void PlayerBackpacksManager::SaveSelected() {
  _dataService.SetString(SAVE_KEY, _selected);
  _dataService.SetInt(SAVE_KEY2, _sizeExtend);
  _dataService.Save(false);
}

void PlayerBackpacksManager::ShowExtend() {
  Extend = nullptr;
  if (_sizeExtend == 0) return;
  Extend = _containersFactory.Container("Extend", _backpackSettings.ExtendStorageMaxSize);
  Extend->Name = kName;
  OpenCells(*Extend, _sizeExtend);
}

void PlayerBackpacksManager::CreateExtend() {
  if (IsAlreadyExtendMaxSize()) return;
  ++_sizeExtend;
  ShowExtend();
  SaveSelected();
}

void PlayerBackpacksManager::OnBackpackActivate(bool isActivate, const std::string& item) {
  _selected = isActivate ? item : "";
  SelectedBackpack = GetBackpack(_selected);
  SaveSelected();
}

auto PlayerBackpacksManager::GetBackpack(const std::string& item) const -> StorageRef {
  const auto storage = _pBackPacks.find(item);
  return storage == _pBackPacks.end() ? nullptr : storage->second;
}

auto PlayerBackpacksManager::Join(Joined& kept, std::vector<StorageRef> storages) -> const StackRef& {
  if (kept.Of != storages) {
    kept.Container = _containersFactory.SuperStack(storages);
    kept.Of = std::move(storages);
  }
  return kept.Container;
}

auto PlayerBackpacksManager::Combined() const -> std::vector<StorageRef> {
  std::vector<StorageRef> storages = {_containersFactory.Backpack()};
  for (const StorageRef& more : {Extend, SelectedBackpack})
    if (more) storages.push_back(more);
  return storages;
}

auto PlayerBackpacksManager::GetLargeBackpack() -> StackRef {
  std::vector<StorageRef> storages = Combined();
  for (StorageRef& bought : _addInventory.GetEnabledStorages()) storages.push_back(std::move(bought));
  return Join(_large, std::move(storages));
}

auto PlayerBackpacksManager::Bought(size_t index) const -> StorageRef {
  const std::vector<StorageRef> bought = _addInventory.GetEnabledStorages();
  return index < bought.size() ? bought[index] : nullptr;
}

int PlayerBackpacksManager::Count(const core::ThingType& thing) {
  return GetLargeBackpack()->Count(thing) +
         _containersFactory.Stack(_containersFactory.Belt())->Count(thing) +
         _containersFactory.Stack(_containersFactory.Equipment())->Count(thing);
}

int PlayerBackpacksManager::CountAllItemsInStorage(const StorageRef& storage) {
  int quantity = 0;
  if (storage)
    for (const CellRef& cell : storage->Cells())
      if (cell->Thing() && !cell->IsBlocked() && cell->IsAvailable()) quantity += cell->Quantity();
  return quantity;
}

int PlayerBackpacksManager::GetQuantity(const StorageRef& backpack) {
  if (!backpack) return 0;
  const auto& cells = backpack->Cells();
  return static_cast<int>(
      std::count_if(cells.begin(), cells.end(), [](const CellRef& cell) { return cell->Thing(); }));
}

void PlayerBackpacksManager::ClearIfItemIsStorage(const std::string& item) {
  if (const StorageRef backpack = GetBackpack(item)) backpack->Clear(false);
}

void PlayerBackpacksManager::TransferItemsFromCurrentToBackpack(const std::string& item) {
  const StorageRef backpack = GetBackpack(item);
  if (!SelectedBackpack || !backpack || SelectedBackpack == backpack) return;
  const auto& places = backpack->Cells();
  for (const CellRef& cell : SelectedBackpack->Cells()) {
    if (!cell->Thing()) continue;
    const auto place =
        std::find_if(places.begin(), places.end(), [](const CellRef& each) { return each->IsEmpty(); });
    if (place == places.end()) return;
    (*place)->Set(cell->Thing(), cell->Quantity(), cell->Durability());
    cell->Reset();
  }
}

}  // namespace game::items
