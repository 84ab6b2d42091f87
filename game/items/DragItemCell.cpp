#include "game/items/DragItemCell.hpp"

#include "engine/base/Clock.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::items {
namespace {

/// False for clothes, backpacks and skins. A cell holds only one of them, which needs no number.
bool HasAmount(ThingClass kind) {
  switch (kind) {
    case ThingClass::Hat:
    case ThingClass::Cape:
    case ThingClass::Pants:
    case ThingClass::Boots:
    case ThingClass::Backpack:
    case ThingClass::Skin:
      return false;
    default:
      return true;
  }
}

bool IsWeapon(ThingClass kind) { return kind == ThingClass::Weapon || kind == ThingClass::LongrangedWeapon; }

void Switch(engine::Component* component, bool on) {
  if (component) component->SetEnabled(on);
}

engine::Ref<engine::PointerEvent> holder;  // the finger that came first to any cell, as long as it is down

}  // namespace

COMPONENT(UIDragItemCell)
COMPONENT(UIDragPlayerCell)

using ui::SceneObjectHelpers;

void UIDragItemCell::Inject(player::WeaponModels* weapons, HintStatusManager* hintStatusManager,
                            PlayerBackpacksManager* playerBackpacksManager,
                            ConsumeAnimatorSignal* consumeAnimatorSignal, const ui::UIColorAtlas* colorAtlas,
                            SelectionManager* selection) {
  _weapons = weapons;
  _hintStatusManager = hintStatusManager;
  _playerBackpacksManager = playerBackpacksManager;
  _consumeAnimatorSignal = consumeAnimatorSignal;
  _colorAtlas = colorAtlas;
  _selection = selection;
}

void UIDragItemCell::OnCreated() {
  SetHealthActive(false);
  if (_plate) _emptyPlate = _plate->Sprite;
}
void UIDragItemCell::OnEnabled() { SetAvailable(); }  // the animator restarts without this setting

void UIDragItemCell::Listen(int index, OnCell onClick, OnCell onDrag, UIDragItem* dragItem,
                            StorageRef storage) {
  _index = index;
  _onClick = std::move(onClick);
  _onDrag = std::move(onDrag);
  _dragItem = dragItem;
  _storage = std::move(storage);
  if (!_consumeAnimatorSignal) return;
  _consumeAnimatorSignal->Leave(this, &UIDragItemCell::OnConsumeSignal);
  _consumeAnimatorSignal->Listen(this, &UIDragItemCell::OnConsumeSignal);
}

void UIDragItemCell::Unlisten() {
  _onClick = _onDrag = nullptr;
  if (_consumeAnimatorSignal) _consumeAnimatorSignal->Leave(this, &UIDragItemCell::OnConsumeSignal);
}

void UIDragItemCell::ListenEndDrag(ui::Action onBeginDrag, std::function<void(engine::Object&)> onEndDrag) {
  _onBeginDrag = std::move(onBeginDrag);
  _onEndDrag = std::move(onEndDrag);
}

void UIDragItemCell::Set(const CellRef& cell) {
  _item = cell->Thing();
  if (!_item) return SceneObjectHelpers::Deactivate(_skinCell);
  if (_item->Icon.empty()) return Clear();
  const Drawn now{_item, cell->Quantity()};
  if (now != std::exchange(_drawn, now)) Draw(cell->Quantity());
  _isAvailable = cell->IsAvailable();
  SetAvailable();
  RefreshHealth(cell->DurabilityPercent());
  _durability.Stop();
  if (cell->Durability() > 0)
    _durability.Follow(cell, [this](const Cell& worn) {
      worn.IsBroken() ? Clear() : RefreshHealth(worn.DurabilityPercent());
    });
  Active();
}

void UIDragItemCell::Draw(int quantity) {
  const bool isSkin = _item->Kind == ThingClass::Skin;
  const player::WeaponModel* const weapon =
      IsWeapon(_item->Kind) && _weapons ? _weapons->Get(_item->GetUid()) : nullptr;
  std::string text = quantity == 0 || !HasAmount(_item->Kind) ? "" : std::to_string(quantity);
  if (weapon) text = std::to_string(weapon->GetDPS());
  _label->SetText(text);
  _label->SetFontSize(weapon ? 13 : 22);
  SceneObjectHelpers::SetActive(_weaponIcons, IsWeapon(_item->Kind));
  if (isSkin)
    _skinCell->Set(_colorAtlas->GetSprite(_item->Icon), _item->SkinColor);
  else
    _icon->SetSprite(ui::UIAtlases::GetSprite(_item->Icon));
  ShowItem(true);
  Switch(_iconBacground, false);
  Switch(_labelBackground, false);
  ui::Do(_onSet);
}

void UIDragItemCell::Active() {
  if (!std::exchange(_active, true)) ShowItem(true);
}

void UIDragItemCell::ShowItem(bool on) {
  const bool isSkin = _item && _item->Kind == ThingClass::Skin;
  SceneObjectHelpers::SetActive(_skinCell, on && isSkin);
  Switch(_icon, on && !isSkin);
  Switch(_label, on && !isSkin);
}

void UIDragItemCell::Clear() {
  _item = nullptr;
  _drawn = {};
  _durability.Stop();
  if (!std::exchange(_isAvailable, true)) SetAvailable();
  if (!std::exchange(_active, false)) return;
  ShowItem(false);
  SetHealthActive(false);
  SceneObjectHelpers::Deactivate(_weaponIcons);
  Deselect();
  if (_plate) _plate->SetSprite(_emptyPlate);
  Switch(_iconBacground, _isBackground);
  Switch(_labelBackground, _isBackground);
}

void UIDragItemCell::SetBackground(const std::string& icon, const std::string& label) {
  if (icon.empty()) return;
  const bool isNew = !_iconBacground->Sprite || _iconBacground->Sprite->name != icon ||
                     (_labelBackground && _labelBackground->GetText() != label);
  if (isNew) {
    SetBackground(icon);
    if (_labelBackground) _labelBackground->SetText(label);
    ShowItem(false);
    SetHealthActive(false);
    _active = false;
    _drawn = {};
  }
  Switch(_iconBacground, true);
  Switch(_labelBackground, true);
  SceneObjectHelpers::Deactivate(_skinCell);
  _isBackground = true;
}

void UIDragItemCell::SetBackground(const std::string& icon) {
  if (icon.empty()) return ClearBackground();
  ui::UISupport::SetSprite(_item && _plate ? _plate : _iconBacground, icon);
}

void UIDragItemCell::ClearBackground() {
  if (_plate) _plate->SetSprite(_emptyPlate);
  Switch(_iconBacground, false);
  Switch(_labelBackground, false);
}

void UIDragItemCell::ShowBlocked(bool blocked) {
  SceneObjectHelpers::SetActive(_backBlocked, blocked);
  SceneObjectHelpers::SetActive(_backNormal, !blocked);
}

void UIDragItemCell::Select() { Switch(_select, true); }
void UIDragItemCell::Deselect() { Switch(_select, false); }
void UIDragItemCell::SetBlink(bool on) {
  if (_anim) _anim->SetBool("Blink", on);
}
void UIDragItemCell::SetAvailable() {
  if (_anim) _anim->SetBool("CellAvailable", _isAvailable);
}
void UIDragItemCell::SetHealthActive(bool on) { SceneObjectHelpers::SetActive(_health, on); }

void UIDragItemCell::RefreshHealth(float fraction) {
  if (!_health) return;
  SetHealthActive(fraction > 0);
  _health->SetValue(fraction);
  _bar->Color = _damageColor.At(fraction);
}

void UIDragItemCell::SetObjectDescription() {
  if (auto* const description = Owner().Find<CraftObjectDescription>()) description->SetItem(_item);
}

void UIDragItemCell::BeginDrag(int index) { ui::Do(_onClick, index, _storage); }
void UIDragItemCell::EndDrag() { ui::Do(_onDrag, _index, _storage); }

bool UIDragItemCell::IsHeldByAnother(const engine::PointerEvent& event) {
  return holder && holder.Get() != &event;
}

void UIDragItemCell::OnPointerDown(engine::PointerEvent& event) {
  if (IsHeldByAnother(event)) return;
  holder = event;
  BeginDrag(_index);
  ui::Do(_onBeginDrag);
}

void UIDragItemCell::OnPointerUp(engine::PointerEvent& event) {
  constexpr double kDoubleTap = 0.4;
  if (IsHeldByAnother(event)) return;
  holder = nullptr;
  if (event.dragging || !_selection || !_onClick || !_storage) return;
  const double now = engine::clock::Real(), before = std::exchange(_tapped, now);
  if (before < 0 || now - before > kDoubleTap) return;
  _tapped = -1;
  _selection->QuickTransfer(_index, *_storage);
}

void UIDragItemCell::OnDragBegin(engine::PointerEvent& event) {
  if (!_active || !_onClick || IsHeldByAnother(event)) return event.PassOn();
  if (IsBackpackWithItems()) {
    _hintStatusManager->ShowStatus(RightEdge(), "NoDragBackpack", HintDirection::Right, false);
    return event.PassOn();
  }
  if (!_dragItem) return;
  if (_item && _item->Kind == ThingClass::Skin)
    _dragItem->SetItem(_skinCell->GetSprite(), _item->SkinColor);
  else
    _dragItem->SetItem(_icon->Sprite->name, _label->GetText());
  _dragItem->MoveTo(event.position);
}

void UIDragItemCell::OnDrag(engine::PointerEvent& event) {
  if (_dragItem) _dragItem->MoveTo(event.position);
}

void UIDragItemCell::OnDragEnd(engine::PointerEvent& event) {
  if (_dragItem) _dragItem->Hide();
  auto* const target = event.under ? event.under->FindAbove<IEndDrag>() : nullptr;
  if (!target) return;
  const engine::Ref<engine::Object> taker = dynamic_cast<engine::Component&>(*target).Owner();
  target->EndDrag();
  if (taker) ui::Do(_onEndDrag, *taker);
}

glm::vec2 UIDragItemCell::RightEdge() const {
  return Owner().ToWorld({Owner().Find<engine::Rect>()->To().x, 0, 0});
}

bool UIDragItemCell::IsBackpackWithItems() const {
  return _item && _storage && _storage->Uid() == "Belt" && _playerBackpacksManager &&
         PlayerBackpacksManager::GetQuantity(_playerBackpacksManager->GetBackpack(_item->GetUid())) > 0;
}

void UIDragItemCell::OnConsumeSignal(const ConsumeAnimatorValue& value) {
  if (!_storage || _storage->Uid() != value.StorageUid || value.Index != _index) return;
  for (size_t line = 0; line < _effectInfoViews.size(); ++line) {
    const bool isShown = line < value.Effects.size();
    if (isShown) {
      const auto& [name, icon, change] = value.Effects[line];
      _effectInfoViews[line]->Set(change.starts_with('-') ? change : '+' + change, icon);
    }
    SceneObjectHelpers::SetActive(_effectInfoViews[line], isShown);
  }
  _anim->SetBool("CellAvailable", true);
  _anim->SetTrigger("Show1");
}

}  // namespace game::items
