#include "game/hud/HudBeltManager.hpp"

#include "engine/scene/Describe.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/quests/Interactable.hpp"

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
    cell->Find<quests::InteractableComponentBelt>()->SetComponentUid("Belt" + std::to_string(key));
    cell->SetActive(key <= kHands);
  }
}

const player::WeaponModel* UIHudBeltPanel::PressCellWeapon() const {
  const items::Cell* const cell = _beltStorage->Selected();
  const items::Item* const item = cell ? cell->Thing() : nullptr;
  return item && item->Kind == items::ThingClass::Weapon ? _weaponModels->Get(item->GetUid()) : nullptr;
}

HudBeltManager::HudBeltManager() {
  _view->Initialize(_belt.Storage);
  engine::Bound<core::Swimming>().Listen(this, &HudBeltManager::OnSwimming);
  engine::Bound<core::HideBeltBar>().Listen(this, &HudBeltManager::OnHideBeltBar);
  engine::Bound<core::ResetBuilding>().Listen(this, &HudBeltManager::Refresh);
}

/// Hides the belt only to make room for the buttons of building mode. The signal also comes for swimmers, who
/// go on seeing the belt.
void HudBeltManager::OnHideBeltBar(bool hide) {
  _view->Owner().SetActive(!hide || !construction::ReplaceSignals::IsReplace);
}

void HudBeltManager::Listen() {
  if (std::exchange(_listen, true)) return;
  Storage().Listen(this, &HudBeltManager::Refresh);
  _view->Listen([this](int index) { OnBelt(index); });
  Refresh();  // the belt may have got things while a window was open
  if (_isSwim) return;
  if (const std::string item = std::exchange(_needSelect, ""); !item.empty())
    OnBelt(IndexOf(item));
  else
    OnBelt(_itemSelected);
}

void HudBeltManager::Unlisten() {
  if (!std::exchange(_listen, false)) return;
  Storage().Unlisten(this, &HudBeltManager::Refresh);
  AbstractPanelManager::Unlisten();
}

void HudBeltManager::OnBelt(const items::Item& item) {
  if (PressOnItem(item.GetUid()) || _belt.FindFirstEmpty() != -1) _needSelect = item.GetUid();
}

void HudBeltManager::OnBelt(int index) {
  if (index == -1 || ItemIn(index)) {
    _itemSelected = index;
    return Select();
  }
  if (_itemSelected == -1) return Select();
  const items::Item* const chosen = ItemIn(_itemSelected);
  if (chosen) {
    if (chosen->Kind == items::ThingClass::Build) return Select();
    return engine::LogInfo("[HudBeltManager] OnBelt");
  }
  for (int first = 0; first < Storage().Length(); ++first) {
    if (!ItemIn(first)) continue;
    _itemSelected = first;
    return Select();
  }
}

/// Selects the first cell if no cell is selected.
void HudBeltManager::Select() {
  if (!Storage().Selected()) Storage().Cells().front()->Selected = true;
  Storage().Fire();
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
  const items::Item* const item = ItemIn(_itemSelected);
  return item ? item->GetUid() : "";
}

const items::Item* HudBeltManager::ItemIn(int index) const {
  return _belt.Check(index) ? Storage().Cells()[index]->Thing() : nullptr;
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
