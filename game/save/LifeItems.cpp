#include "game/save/LifeItems.hpp"

#include <algorithm>
#include <array>
#include <string_view>

#include "game/items/EquipmentSlots.hpp"

namespace game::save {
namespace {

/// Things of Halloween and Christmas, with which no new life begins.
constexpr auto kUnnecessaryThings = std::to_array<std::string_view>(
    {"PumpkinSeed", "Candle", "Pumpkin", "ChristmasToyStar", "ChristmasToyRed", "ChristmasToyYellow",
     "ChristmasToyBlue", "TreeCone", "Garland"});

bool IsUnnecessary(const std::string& uid) {
  return std::find(kUnnecessaryThings.begin(), kUnnecessaryThings.end(), uid) != kUnnecessaryThings.end();
}

}  // namespace

void LifeItems::CreateStartItems(const std::vector<core::Ingredient>& savedItems) {
  const auto belt = _containers.Cell(_containers.Belt()), backpack = _containers.Cell(_containers.Backpack());
  belt->ClearAll();
  backpack->ClearAll();
  int cell = 0;
  for (const core::Ingredient& item : _start.Belt) belt->Put(cell++, item.Thing, item.Amount);
  cell = 0;
  for (const core::Ingredient& item : _start.Backpack) backpack->Put(cell++, item.Thing, item.Amount);
  for (core::Ingredient item : savedItems) {
    if (IsUnnecessary(item.Thing.Uid)) continue;
    item.Thing.Uid = items::PresentItem(item.Thing.Uid);
    item.Item = _items.Get(item.Thing);  // a save only names it
    if (!item.Item) continue;
    if (backpack->Put(cell, item.Thing, item.Amount))
      ++cell;
    else
      _containers.Taken.push_back(item);
  }
}

int LifeItems::StartDublons(int balance) const {
  constexpr const char* kLaunches = "player.gameLaunch";
  const bool isFirst = _statistics.Get(kLaunches) == 0 && !_statistics.GetGlobalEntry(kLaunches);
  return isFirst ? std::max(balance, _start.StartDublons) : balance;
}

void LifeItems::ClearAfterRespawn(RespawnType type) {
  switch (type) {
    case RespawnType::NewGame:
      _inventory.ClearAllThingsInventory();
      _inventory.ClearAllThingsChest();
      for (const char* key : {"island.arrived", "traveler.set.show"}) _statistics.ClearLocalEntry(key);
      break;
    case RespawnType::Free:
      _createDrop.Fire(_inventory.PutInDropItemsInventory());
      _inventory.ClearThingsInventory();
      break;
    case RespawnType::Video:
      _inventory.ClearAfter5CellsInventory();
      break;
    default:
      break;
  }
  for (const char* key : {"player.gameTime", "resource.collected.all"}) _statistics.ClearLocalEntry(key);
}

std::string LifeItems::WornBackpack() const {
  const items::Item* const worn = _containers.Belt()->Cells()[items::BeltSlot::kBackpack]->Thing();
  return worn ? worn->GetUid() : "";
}

}  // namespace game::save
