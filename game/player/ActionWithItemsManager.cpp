#include "game/player/ActionWithItemsManager.hpp"

#include "engine/scene/Describe.hpp"
#include "game/items/EquipmentSlots.hpp"

namespace game::player {

COMPONENT(ActionWithItemsView)

void ActionWithItemsView::Listen(ui::Action onUse, ui::Action onRepair, ui::Action onRemove) {
  _useButtonActive->Listen(std::move(onUse));
  _repairButton->Listen(std::move(onRepair));
  _removeButton->Listen(std::move(onRemove));
}

void ActionWithItemsView::Unlisten() {
  _useButtonActive->Unlisten();
  _repairButton->Unlisten();
  _removeButton->Unlisten();
}

void ActionWithItemsView::Set(const std::string& item, bool canUse, bool canRepair, bool canRemove) {
  _lesson->SetComponentUid("Use." + item);
  _useButtonActive->Owner().SetActive(canUse);
  _useButtonInactive->SetActive(!canUse);
  _repairButton->Owner().SetActive(canRepair);
  _removeButton->Set(canRemove);
}

ActionWithItemsManager::ActionWithItemsManager()
    : _ask(engine::Bound<ui::WindowsController>().Window<ui::YesNoPopupManager, ui::YesNoData>()) {}

void ActionWithItemsManager::AttachView(ActionWithItemsView& view) {
  _views.emplace_back(view);
  view.Listen([this] { OnUse(); }, [this] { _repair.Open(_selectionManager.Selected); },
              [this] { ThrowAway(); });
}

void ActionWithItemsManager::DetachView(ActionWithItemsView& view) {
  std::erase(_views, engine::Ref<ActionWithItemsView>(view));
  view.Unlisten();
}

void ActionWithItemsManager::Step() {
  std::erase_if(_views, [](const auto& view) { return !view; });
  const std::string item = Selected() ? Selected()->GetUid() : "";
  const bool canRepair = Selected() && items::RepairManager::CanRepair(*_selectionManager.Selected);
  for (const auto& view : _views) view->Set(item, IsEnableUseButton(), canRepair, IsEnableRemoveButton());
}

const items::Item* ActionWithItemsManager::Selected() const {
  return _selectionManager.Selected ? _selectionManager.Selected->Thing() : nullptr;
}

auto ActionWithItemsManager::UseOf(const items::Item* item) -> Use {
  using enum items::ThingClass;
  if (!item) return nullptr;
  switch (item->Kind) {
    case Food:
    case Consumable:
    case Water:
      return &ActionWithItemsManager::Consume;
    case Tools:
    case Weapon:
    case LongrangedWeapon:
    case Hat:
    case Cape:
    case Pants:
    case Boots:
    case Backpack:
      return &ActionWithItemsManager::Wear;
    case DiaryRecord:
      return &ActionWithItemsManager::Read;
    case Skin:
      return &ActionWithItemsManager::Paint;
    default:
      return nullptr;
  }
}

/// Clothes that are worn can't be put on again. Tools can always be taken in hand.
bool ActionWithItemsManager::IsEnableUseButton() const {
  const items::Item* const item = Selected();
  const Use use = UseOf(item);
  if (use != &ActionWithItemsManager::Wear || items::IsForHand(*item)) return use;
  const auto& container = _selectionManager.SelectedContainer;
  const std::string storage = container ? container->Storage->Uid() : "";
  return storage != "Belt" && storage != "Equipment";
}

/// A worn backpack can only be thrown away when it is empty.
bool ActionWithItemsManager::IsEnableRemoveButton() const {
  const items::Item* const item = Selected();
  if (!item || !item->IsDesctructable || !_selectionManager.SelectedContainer) return false;
  const bool isWorn = _selectionManager.SelectedContainer->Storage->Uid() == "Belt";
  const auto content = isWorn ? _backpacks.GetBackpack(item->GetUid()) : nullptr;
  return !content || content->IsEmpty();
}

void ActionWithItemsManager::OnUse() {
  if (const Use use = UseOf(Selected())) (this->*use)();
}

void ActionWithItemsManager::ThrowAway() {
  const items::Item* const item = Selected();
  if (!item || !_selectionManager.SelectedContainer) return;
  const auto storage = _selectionManager.SelectedContainer->Storage;
  const int index = _selectionManager.GetIndex();
  const auto selectAgain = [=, this] {
    if (index < 0 || index >= storage->Length() || storage->Cells()[index]->Thing() != item) return false;
    return _selectionManager.OnClick(index, *storage);
  };
  _ask.Fire({.Uid = "ThrowAway",
             .OnYes =
                 [=, this] {
                   if (!selectAgain()) return;
                   _selectionManager.OnRemove();
                   _statisticsInc.Fire("item.throw." + item->GetUid());
                 },
             .OnNo = selectAgain});
}

}  // namespace game::player
