#include "game/items/PutInPlayerManager.hpp"

#include "game/items/EquipmentSlots.hpp"
#include "game/ui/AlertPopups.hpp"

namespace game::items {

PutInPlayerManager::PutInPlayerManager() : _belt(_containers.Belt()), _equipment(_containers.Equipment()) {
  engine::Bound<core::PutInPlayer>().Listen(this, &PutInPlayerManager::PutInPlayer);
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
  if (IsForHand(item)) return TryPutTools();
  if (item.Kind == ThingClass::Backpack) return TryPutBackpack(item);
  const int slot = EquipmentSlotOf(item);
  return slot >= 0 && Drop(slot, *_equipment);
}

bool PutInPlayerManager::Drop(int index, const IStorage& storage) {
  _selectionManager.Refresh();
  const CellRef cell = _selectionManager.Selected;
  const auto from = _selectionManager.SelectedContainer;
  const bool isSwap = storage.Cells()[index]->Thing();
  if (!_selectionManager.OnDrag(index, storage)) return false;
  if (isSwap && IsLoot(from) && cell && cell->Thing()) TakeBack(*cell);
  return true;
}

bool PutInPlayerManager::IsLoot(const SelectionManager::ContainerRef& from) const {
  return from && !_containers.Storages().contains(from->Storage->Uid());
}

/// Puts the item that the player held before into the inventory, since a body or a stranger's chest may soon
/// be gone with it.
void PutInPlayerManager::TakeBack(Cell& cell) {
  const ItemsForAdd old(cell);
  cell.Reset();
  _addItemGroup.Fire({.Items = AlreadyCounted(old),
                      .Placement = "DropContainer.Hand",
                      .IfNotEnoughPlaceThenSendToMail = true});
  _selectionManager.Refresh();
}

/// Puts the item into a hand. An item that is already in the first hand goes to the second.
bool PutInPlayerManager::TryPutTools() {
  const auto& hands = _belt->Cells();
  if (_selectionManager.Selected == hands[0]) return Drop(1, *_belt);
  const bool isKept = hands[0]->Contains("Hook") && IsLoot(_selectionManager.SelectedContainer);
  const bool isSecond = hands[0]->Thing() && (!hands[1]->Thing() || isKept);
  return Drop(isSecond ? 1 : 0, *_belt);
}

bool PutInPlayerManager::TryPutBackpack(const Item& item) {
  const std::string uid = item.GetUid();
  const auto worn = _playerBackpacksManager.SelectedBackpack;
  if (worn && worn->Find(uid)) return Refuse("InnerBackpack");
  if (!TransferBetweenBackpacks(uid)) return Refuse("SmallBackpack");
  const bool isWorn = Drop(BeltSlot::kBackpack, *_belt);
  if (isWorn) _playerBackpackActivate.Fire(true, uid);
  _selectionManager.Refresh();
  return isWorn;
}

bool PutInPlayerManager::Refuse(const char* why) const {
  _windows.Window<ui::AlertPopupManager, std::string>().Fire(why);
  return false;
}

/// Whether the new backpack has room for the things in the worn one. If so, they move over.
bool PutInPlayerManager::TransferBetweenBackpacks(const std::string& item) {
  if (!_belt->Cells()[BeltSlot::kBackpack]->Thing()) return true;
  auto& backpacks = _playerBackpacksManager;
  if (backpacks.GetBackpack(item) == backpacks.SelectedBackpack) return true;  // of the same kind
  const int free =
      backpacks.GetSizeBackpackForItem(item) - backpacks.GetQuantity(backpacks.GetBackpack(item));
  if (free < backpacks.GetQuantity(backpacks.SelectedBackpack)) return false;
  backpacks.TransferItemsFromCurrentToBackpack(item);
  _playerBackpackActivate.Fire(true, item);
  return true;
}

}  // namespace game::items
