#include "game/items/InventoryInfoManagerNEW.hpp"

#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/items/EquipmentSlots.hpp"
#include "game/items/ItemsForAdd.hpp"

namespace game::items {

COMPONENT(UIPlayerDropCell)
COMPONENT(UIInventoryInfoPanelNEW)

void UIInventoryInfoPanelNEW::SetBelt(const StorageRef& belt) {
  _itemsLeft->Initialize(belt, belt->Length() - 1);
  _itemsLeft->AddCell(*_playerDrop);
}

void UIInventoryInfoPanelNEW::Listen(const OnCell& onCell, const OnCell& onDrag, const OnCell& onBeltClick,
                                     const OnCell& onBeltDrag, const ui::Action& onName,
                                     UIDragItem* dragItem) {
  _itemsRight->Listen(onCell, onDrag, dragItem);
  _itemsLeft->Listen(onBeltClick, onBeltDrag, dragItem);
  if (_nameButton) ListenTo(_nameButton, onName);
  ListenTo(_change, onName);
  if (player::Player3dView::TargetTexture) _rawImage->SetSprite(player::Player3dView::TargetTexture);
}

void UIInventoryInfoPanelNEW::Refresh() {
  std::vector<std::string> worn;
  for (const auto& display : {_itemsLeft, _itemsRight}) {
    display->Refresh();
    for (const auto& cell : display->Cells)
      if (cell->IsItem()) worn.push_back(cell->Item()->GetUid());
  }
  _effectInCharacter->Set(worn);
}

void UIInventoryInfoPanelNEW::SetHintOnRight(int index, const std::string& uid) {
  SetHint(_itemsRight->Cells[index]->Owner(), uid, HintDirection::Left);
}
void UIInventoryInfoPanelNEW::SetHintOnLeft(int index, const std::string& uid) {
  SetHint(_itemsLeft->Cells[index]->Owner(), uid, HintDirection::Right);
}

void UIInventoryInfoPanelNEW::SetHint(engine::Object& cell, const std::string& uid, HintDirection direction) {
  auto& hint = cell.FindOrAdd<HintStatusComponent>();
  const float aside = direction == HintDirection::Left ? -70.f : 70.f;
  hint.Set(uid, &cell, {aside, 0}, direction);
  engine::Inject(*_di, cell);
}

InventoryInfoManagerNEW::InventoryInfoManagerNEW()
    : _equipment(engine::Bound<ContainersFactory>().Equipment()),
      _backpack(engine::Bound<ContainersFactory>().Backpack()),
      _belt(engine::Bound<ContainersFactory>().Belt()),
      _changeName(engine::Bound<ui::WindowsController>().Window<windows::ChangeNamePopupManager>()) {
  _view->SetEquipment(_equipment);
  _view->SetBelt(_belt);
  CreateHints();
}

void InventoryInfoManagerNEW::CreateHints() {
  int index = 0;
  for (const char* uid : {"Hat", "Shirt", "Pants", "Shoes"}) _view->SetHintOnRight(index++, uid);
  index = 0;
  for (const char* uid : {"Hand", "Hand", "Backpack"}) _view->SetHintOnLeft(index++, uid);
}

void InventoryInfoManagerNEW::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _player3DManager.Listen(_view->GetTouch());
}

void InventoryInfoManagerNEW::Listen() {
  Unlisten();
  _selectionManager.Listen(this, &InventoryInfoManagerNEW::Refresh);
  _selectionManager.Register({_equipment, _belt});
  _selectionManager.PutFilter(this, &InventoryInfoManagerNEW::PutFilter);
  _selectionManager.Filter(this, &InventoryInfoManagerNEW::Filter);
  const auto click = [this](int index, const StorageRef& storage) {
    _selectionManager.OnClick(index, *storage);
  };
  _view->Listen(
      click, [this](int index, const StorageRef&) { _selectionManager.OnDrag(index, *_equipment); }, click,
      [this](int index, const StorageRef&) { OnBeltDrag(index); }, [this] { _changeName.Fire(); }, _dragItem);
  _skills.Show(_view->GetSkillsButton());
  Refresh();
  _player3DManager.SetSeen(true);
  _isListen = true;
}

void InventoryInfoManagerNEW::Unlisten() {
  if (!std::exchange(_isListen, false)) return;
  _selectionManager.Unlisten(this, &InventoryInfoManagerNEW::Refresh);
  _selectionManager.Unregister({_equipment, _belt});
  _selectionManager.PutUnfilter(this);
  _selectionManager.Unfilter(this);
  _player3DManager.SetSeen(false);
  AbstractPanelManager::Unlisten();
}

void InventoryInfoManagerNEW::Refresh() {
  if (const auto* const player = _playerManager.GetPlayerJson())
    _view->Set(player::NameOf(*player, _localization));
  _view->Refresh();
  const char* const clothes[] = {"hat_background", "shirt_background", "pants_background",
                                 "shoes_background"};
  for (int index = 0; index < _equipment->Length(); ++index)
    if (!_equipment->Cells()[index]->Thing()) _view->SetSpriteRightColumn(index, clothes[index]);
  const char* const belt[] = {"left_back_01", "left_back_02", "left_back_04", "left_back_03"};
  for (int index = 0; index < 4; ++index)
    if (!_belt->Cells()[index]->Thing()) _view->SetSpriteLeftColumn(index, belt[index]);
  RefreshPlayerBackpack();
}

void InventoryInfoManagerNEW::RefreshPlayerBackpack() {
  const Item* const worn = _belt->Cells()[BeltSlot::kBackpack]->Thing();
  _playerBackpackActivate.Fire(worn != nullptr, worn ? worn->GetUid() : "");
}

void InventoryInfoManagerNEW::ShowHintNoSpace() {
  _hintStatusManager.ShowStatus(_view->GetBeltCellPosition(BeltSlot::kBackpack), "NoDragBackpack",
                                HintDirection::Right, false);
}

void InventoryInfoManagerNEW::OnBeltDrag(int index) {
  if (index == _belt->Length() - 1)
    _putInPlayerManager.DistributionItemsInRightPlaces();
  else
    _selectionManager.OnDrag(index, *_belt);
}

bool InventoryInfoManagerNEW::Filter(const Cell* selected, int index, CellContainer& container) {
  if (!container.Storage) return false;
  if (container.Storage != _equipment && container.Storage != _belt) return true;
  const Item* const item = selected ? selected->Thing() : nullptr;
  if (!item) return false;
  if (container.Storage == _equipment) return EquipmentSlotOf(*item) == index;
  return index == BeltSlot::kBackpack || (index != BeltSlot::kClosed && IsForHand(*item));
}

bool InventoryInfoManagerNEW::PutFilter(const SelectionManager::PutFilterData& data) {
  const StorageRef &from = data.ContainerFrom.Storage, &to = data.ContainerTo.Storage;
  if (!from || !to || data.IndexTo >= to->Length()) return false;
  const Cell &source = *from->Cells()[data.IndexFrom], &target = *to->Cells()[data.IndexTo];
  if (target.IsBlocked()) return false;
  // In a swap, the item in the target cell has to fit where the dragged item came from.
  const Item* const back = target.Thing();
  if (from == _belt && data.IndexFrom <= BeltSlot::kSecondHand && back && !IsForHand(*back)) return false;
  if (to == _belt && data.IndexTo == BeltSlot::kBackpack) {
    const bool isOwn = from == _backpack || from == _playerBackpacksManager.Extend ||
                       engine::Contains(from->Uid(), "AddInv");
    return isOwn && CheckBackpacks(source);
  }
  if (from == _equipment) return !back || EquipmentSlotOf(*back) == data.IndexFrom;
  const auto& worn = _playerBackpacksManager.SelectedBackpack;
  if (from == _belt && data.IndexFrom == BeltSlot::kBackpack && source.Thing() && worn)
    return to->Uid() != worn->Uid() && (!back || back->Kind == ThingClass::Backpack);
  return true;
}

/// Whether the dragged backpack can be worn. If so, the things in the worn backpack move over to it.
bool InventoryInfoManagerNEW::CheckBackpacks(const Cell& dragCell) {
  const Item* const item = dragCell.Thing();
  if (!item || item->Kind != ThingClass::Backpack) return false;
  auto& backpacks = _playerBackpacksManager;
  const StorageRef dragged = backpacks.GetBackpack(item->GetUid()), worn = backpacks.SelectedBackpack;
  const int filled = backpacks.GetQuantity(worn);
  if (!_belt->Cells()[BeltSlot::kBackpack]->Thing() || filled == 0) return true;
  if (dragged && worn && dragged->Uid() == worn->Uid()) return true;
  if (filled > backpacks.GetSizeBackpackForItem(item->GetUid()) - backpacks.GetQuantity(dragged)) {
    ShowHintNoSpace();
    return false;
  }
  backpacks.TransferItemsFromCurrentToBackpack(item->GetUid());
  return true;
}

bool InventoryInfoManagerNEW::DistributionItemOnBelt(const Item& item, int durability) {
  const int slot = EquipmentSlotOf(item);
  const bool isBackpack = item.Kind == ThingClass::Backpack;
  if (slot < 0 && !isBackpack && !IsForHand(item)) return false;
  if (isBackpack && _belt->Cells()[BeltSlot::kBackpack]->Thing() && !TakeOver(item)) return false;

  const auto& hands = _belt->Cells();
  Cell* target =
      slot >= 0 ? _equipment->Cells()[slot].get() : hands[isBackpack ? BeltSlot::kBackpack : 0].get();
  if (IsForHand(item) && target->Thing()) target = hands[BeltSlot::kSecondHand].get();
  if (target->Thing()) return false;
  target->Put(item, 1, durability);
  if (isBackpack) RefreshPlayerBackpack();
  return true;
}

/// Makes room for a larger backpack: the things in the worn one move over, and the worn one goes back to the
/// inventory. False for a backpack that isn't larger.
bool InventoryInfoManagerNEW::TakeOver(const Item& backpack) {
  auto& backpacks = _playerBackpacksManager;
  Cell& slot = *_belt->Cells()[BeltSlot::kBackpack];
  const std::string uid = backpack.GetUid(), old = slot.Thing()->GetUid();
  if (backpacks.SelectedBackpack && backpacks.GetBackpack(uid) &&
      backpacks.GetSizeBackpackForItem(old) >= backpacks.GetSizeBackpackForItem(uid))
    return false;
  backpacks.TransferItemsFromCurrentToBackpack(uid);
  _playerBackpackActivate.Fire(true, uid);
  const ItemsForAdd worn(slot);
  slot.Reset();
  _addItemGroup.Fire({.Items = AlreadyCounted(worn), .IfNotEnoughPlaceThenSendToMail = true});
  return true;
}

}  // namespace game::items
