#include "game/items/ItemCell.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"

namespace game::items {

COMPONENT(UIItemCell)
COMPONENT(UIContainerDisplay)

void UIItemCell::Listen(ui::Action onClick) { _onClick.push_back(std::move(onClick)); }
void UIItemCell::Listen(int index, std::function<void(int)> onClick) {
  _index = index;
  _onClickInt.push_back(std::move(onClick));
}
void UIItemCell::Unlisten() {
  _onClick.clear();
  _onClickInt.clear();
}

void UIItemCell::OnClick() {
  for (const ui::Action& onClick : std::vector(_onClick)) ui::Do(onClick);
  for (const auto& onClick : std::vector(_onClickInt)) ui::Do(onClick, _index);
}

void UIItemCell::Set(const CellRef& cell) {
  const Item& item = *cell->Thing();
  if (item.Icon.empty()) {
    _icon->SetEnabled(false);
    return ui::SceneObjectHelpers::Deactivate(_health);
  }
  _amount->SetText(cell->Quantity() == 0 ? "" : std::to_string(cell->Quantity()));
  ui::UISupport::SetSprite(_icon, item.Icon);
  if (!item.BackgroundIcon.empty()) ui::UISupport::SetSprite(_background, item.BackgroundIcon);
  const bool isWeapon = item.Kind == ThingClass::Weapon;
  const player::WeaponModel* const weapon = isWeapon && _weapons ? _weapons->Get(item.GetUid()) : nullptr;
  if (weapon) _amount->SetText(std::to_string(weapon->GetDPS()));
  _amount->SetFontSize(isWeapon ? 13 : 22);
  ui::SceneObjectHelpers::SetActive(_weaponIcons, isWeapon);
  RefreshHealth(cell->DurabilityPercent());
  _durability.Stop();
  if (!cell->IsBroken())
    _durability.Follow(cell, [this](const Cell& worn) {
      worn.IsBroken() ? Clear() : RefreshHealth(worn.DurabilityPercent());
    });
}

void UIItemCell::Clear() {
  _durability.Stop();
  if (!_health || !_icon || !_amount) return;
  ui::SceneObjectHelpers::Deactivate(_health);
  _icon->SetEnabled(false);
  if (_background) _background->SetEnabled(false);
  _amount->SetText("");
  ui::SceneObjectHelpers::Deactivate(_weaponIcons);
}

void UIItemCell::RefreshHealth(float durability) {
  ui::SceneObjectHelpers::SetActive(_health, durability > 0);
  _health->SetValue(durability);
  _bar->Color = _healthColor.At(durability);
}

void UIContainerDisplay::Initialize(std::shared_ptr<IStorage> storage) {
  _storage = std::move(storage);
  ShowCells(_cells, _storage->Length(),
            [this] { return engine::Instantiate(*_di, *_prefab.Get(), &Owner()).Find<UIItemCell>(); });
}

void UIContainerDisplay::Refresh() {
  for (size_t index = 0; index < std::min(_cells.size(), _storage->Cells().size()); ++index) {
    if (!_cells[index]) continue;
    UIItemCell& shown = *_cells[index];
    const CellRef& cell = _storage->Cells()[index];
    cell->Thing() ? shown.Set(cell) : shown.Clear();
    cell->Thing() && cell->Selected ? shown.Select() : shown.Deselect();
  }
}

void UIContainerDisplay::Listen(const std::function<void(int)>& onClick) {
  for (size_t index = 0; index < _cells.size(); ++index)
    if (_cells[index]) _cells[index]->Listen(static_cast<int>(index), onClick);
}
void UIContainerDisplay::Unlisten() {
  for (const auto& cell : _cells)
    if (cell) cell->Unlisten();
}

}  // namespace game::items
