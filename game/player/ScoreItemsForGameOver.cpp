#include "game/player/ScoreItemsForGameOver.hpp"

namespace game::player {
namespace {

constexpr const char *kHook = "Hook", *kChests[] = {"SmallChest", "BigChest"};
constexpr int kSparedCells = 5;

int CountLost(const items::IStorage& storage) {
  int quantity = 0;
  for (const items::CellRef& cell : storage.Cells())
    if (cell->IsLostAtDeath()) quantity += cell->Quantity();
  return quantity;
}

}  // namespace

std::shared_ptr<items::StackContainer> ScoreItemsForGameOver::GetContainer() {
  std::vector<std::shared_ptr<items::IStorage>> storages = {
      _containersFactory.Backpack(), _containersFactory.Belt(), _containersFactory.Equipment()};
  for (const auto& more : {_playerBackpacksManager.Extend, _playerBackpacksManager.SelectedBackpack})
    if (more) storages.push_back(more);
  for (const auto& bought : _addInventory.GetEnabledStorages()) storages.push_back(bought);
  return _containersFactory.SuperStack(storages);
}

items::Storage& ScoreItemsForGameOver::Backpack() {
  return static_cast<items::Storage&>(*_containersFactory.Backpack());
}

std::vector<std::shared_ptr<items::IStorage>> ScoreItemsForGameOver::Chests() const {
  std::vector<std::shared_ptr<items::IStorage>> chests;
  for (const char* const kind : kChests)
    for (const stations::StationInstance* chest : _stationManager.FindStations(kind))
      chests.push_back(chest->StorageInput);
  return chests;
}

void ScoreItemsForGameOver::ScoreQuantity() {
  ItemsForGameOver score;
  score.InInventory = CountLost(*GetContainer()->Storage);
  for (const auto& chest : Chests()) score.InChest += CountLost(*chest);
  score.InInventory5Cells = GetItemsIn5Cells();
  _dataService.SetObject(SAVE_KEY, score);
  _dataService.Save(false);
}

int ScoreItemsForGameOver::GetItemsIn5Cells() {
  return Backpack().GetItemsQuantityInFirstFilledCells(kSparedCells);
}

items::ItemsForAdd ScoreItemsForGameOver::PutInDropItemsInventory() {
  return items::ItemsForAdd(GetContainer()->Storage->Cells(), true);
}

void ScoreItemsForGameOver::ClearThingsInventory() {
  const auto inventory = GetContainer();
  const int hooks = inventory->Count(kHook);
  inventory->Clear();
  if (hooks > inventory->Count(kHook))
    _containersFactory.Stack(_containersFactory.Belt())->Put(core::ThingType{kHook}, 1);
  inventory->Storage->Fire();
}

void ScoreItemsForGameOver::ClearAllThingsInventory() {
  const auto inventory = GetContainer();
  inventory->ClearAll();
  inventory->Storage->Fire();
}

void ScoreItemsForGameOver::ClearAfter5CellsInventory() {
  _containersFactory.Belt()->Clear(false);
  Backpack().ClearAfterCells(kSparedCells);
}

void ScoreItemsForGameOver::ClearAllThingsChest() {
  for (const auto& chest : Chests()) chest->Clear(false);
}

}  // namespace game::player
