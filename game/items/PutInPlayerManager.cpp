#include "game/items/PutInPlayerManager.hpp"

namespace game::items {
namespace {

constexpr int kBackpackSlot = 2;  // of the belt; the two before are the hands

}  // namespace

PutInPlayerManager::PutInPlayerManager(SelectionManager& selectionManager,
                                       PlayerBackpacksManager& playerBackpacksManager,
                                       ContainersFactory& containersFactory,
                                       core::PlayerBackpackActivate& playerBackpackActivate,
                                       core::PutInPlayer& putInPlayer)
    : _selectionManager(selectionManager),
      _playerBackpacksManager(playerBackpacksManager),
      _playerBackpackActivate(playerBackpackActivate),
      _belt(containersFactory.Belt()),
      _equipment(containersFactory.Equipment()) {
  putInPlayer.Listen(this, &PutInPlayerManager::PutInPlayer);
}

void PutInPlayerManager::PutInPlayer() {
  std::vector<std::shared_ptr<IStorage>> hidden;
  for (const auto& storage : {_belt, _equipment})
    if (!_selectionManager.IsRegistered(storage->Uid())) hidden.push_back(storage);
  _selectionManager.Register(hidden);
  DistributionItemsInRightPlaces();
  _selectionManager.Unregister(hidden);
}

bool PutInPlayerManager::DistributionItemsInRightPlaces() {
  const CellRef cell = _selectionManager.Selected;
  return cell && cell->Thing() && DistributionItem(*cell->Thing());
}

bool PutInPlayerManager::DistributionItem(const Item& item) {
  switch (item.Kind) {
    case ThingClass::Tools:
    case ThingClass::Weapon:
    case ThingClass::LongrangedWeapon:
      return TryPutTools();
    case ThingClass::Hat:
      return Drop(0, *_equipment);
    case ThingClass::Cape:
      return Drop(1, *_equipment);
    case ThingClass::Pants:
      return Drop(2, *_equipment);
    case ThingClass::Boots:
      return Drop(3, *_equipment);
    case ThingClass::Backpack:
      return TryPutBackpack(item);
    default:
      return false;
  }
}

bool PutInPlayerManager::Drop(int index, const IStorage& storage) {
  _selectionManager.Refresh();
  return _selectionManager.OnDrag(index, storage);
}

bool PutInPlayerManager::TryPutTools() {
  const auto& hands = _belt->Cells();
  const bool isSecondFree = hands[0]->Thing() && !hands[1]->Thing();
  return Drop(isSecondFree ? 1 : 0, *_belt);
}

bool PutInPlayerManager::TryPutBackpack(const Item& item) {
  const std::string uid = item.GetUid();
  const auto worn = _playerBackpacksManager.SelectedBackpack;
  const bool isInsideWorn = worn && worn->Find(uid);
  if (isInsideWorn || !TransferBetweenBackpacks(uid)) return false;
  const bool isWorn = Drop(kBackpackSlot, *_belt);
  if (isWorn) _playerBackpackActivate.Fire(true, uid);
  _selectionManager.Refresh();
  return isWorn;
}

/// Whether the other one can be worn, with what lies in the present one.
bool PutInPlayerManager::TransferBetweenBackpacks(const std::string& item) {
  if (!_belt->Cells()[kBackpackSlot]->Thing()) return true;
  auto& backpacks = _playerBackpacksManager;
  const int free =
      backpacks.GetSizeBackpackForItem(item) - backpacks.GetQuantity(backpacks.GetBackpack(item));
  if (free < backpacks.GetQuantity(backpacks.SelectedBackpack)) return false;
  backpacks.TransferItemsFromCurrentToBackpack(item);
  _playerBackpackActivate.Fire(true, item);
  return true;
}

}  // namespace game::items
