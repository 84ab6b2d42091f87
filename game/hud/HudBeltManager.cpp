#include "game/hud/HudBeltManager.hpp"

#include "engine/scene/Describe.hpp"

namespace game::hud {
namespace {

constexpr int kHands = 2;  // the other cells are for what is worn, and show in the inventory

}  // namespace

COMPONENT(UIHudBeltPanel)

void UIHudBeltPanel::Initialize(std::shared_ptr<items::IStorage> storage) {
  _beltStorage = std::move(storage);
  _belt->Initialize(_beltStorage);
  int key = 0;
  for (engine::Object* const cell : Owner().Children()) {
    cell->Child("Key")->Find<engine::Label>()->SetText(std::to_string(++key));
    cell->SetActive(key <= kHands);
  }
}

const player::WeaponModel* UIHudBeltPanel::PressCellWeapon() const {
  const items::Cell* const cell = _beltStorage->Selected();
  const items::Item* const item = cell ? cell->Thing() : nullptr;
  return item && item->Kind == items::ThingClass::Weapon ? _weaponModels->Get(item->GetUid()) : nullptr;
}

HudBeltManager::HudBeltManager(UIHudBeltPanel& view, engine::Named<items::CellContainer, "Belt"> belt,
                               core::Swimming& onSwimming, core::ResetBuilding& onResetBuilding,
                               core::SwitchToSlot& switchToSlot, items::SelectionManager& selectionManager)
    : _view(view), _belt(*belt), _switchToSlot(switchToSlot), _selectionManager(selectionManager) {
  view.Initialize(_belt.Storage);
  onSwimming.Listen(this, &HudBeltManager::OnSwimming);
  onResetBuilding.Listen(this, &HudBeltManager::Refresh);
}

void HudBeltManager::Listen() {
  if (std::exchange(_listen, true)) return;
  Storage().Listen(this, &HudBeltManager::Refresh);
  _view->Listen([this](int index) { _switchToSlot.Fire(index); });
  if (!_isSwim && !_needSelect.empty())
    if (const int index = IndexOf(std::exchange(_needSelect, "")); index != -1) _switchToSlot.Fire(index);
  Refresh();
}

void HudBeltManager::Unlisten() {
  if (!std::exchange(_listen, false)) return;
  Storage().Unlisten(this, &HudBeltManager::Refresh);
  if (_view) _view->Unlisten();
}

void HudBeltManager::OnBelt(const items::Item& item) {
  if (PressOnItem(item.GetUid()) || _belt.FindFirstEmpty() != -1) _needSelect = item.GetUid();
}

int HudBeltManager::GetHookIndex() const {
  for (int index = 0; index < Storage().Length(); ++index)
    for (const char* const hook : {"Hook", "ChristmasHook", "MetalHook"})
      if (Storage().Cells()[index]->Contains(hook)) return index;
  return -1;
}

int HudBeltManager::IndexOf(const std::string& item) const {
  const std::vector<items::CellRef>& cells = Storage().Cells();
  const auto found =
      std::find_if(cells.begin(), cells.end(), [&](const auto& cell) { return cell->Contains(item); });
  return found == cells.end() ? -1 : static_cast<int>(found - cells.begin());
}

std::string HudBeltManager::GetSelectedItem() const {
  const items::Cell* const cell = Storage().Selected();
  return cell && cell->Thing() ? cell->Thing()->GetUid() : "";
}

void HudBeltManager::SelectItem(const items::Item& item) {
  _selectionManager.Register({_belt.Storage});
  _selectionManager.Select(IndexOf(item.GetUid()), Storage());
}

void HudBeltManager::DeselectItem() {
  _selectionManager.Deselect();
  _selectionManager.Unregister({_belt.Storage});
}

}  // namespace game::hud
