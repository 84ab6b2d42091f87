#include "game/items/DescriptionSources.hpp"

#include "engine/base/Clock.hpp"
#include "engine/interface/Hover.hpp"
#include "engine/interface/Pointer.hpp"
#include "engine/scene/Describe.hpp"
#include "game/items/DragItemCell.hpp"

namespace game::items {

COMPONENT(ItemObjectDescription)
COMPONENT(CraftObjectDescription)
COMPONENT(ObjectDescription)
COMPONENT(QuestObjectDescription)
COMPONENT(ItemObjectFindDescription)

void BaseObjectDescription::Inject(DescriptionClick* onClick, DescriptionHide* onHide) {
  _onClick = onClick;
  _onHide = onHide;
}

void BaseObjectDescription::Show() {
  if (!_onClick || Name().empty()) return;
  _isVisible = true;
  _onClick->Fire(*this);
}

void BaseObjectDescription::Dispose() {
  if (!IsVisible()) return;
  OnHide();
  if (_onHide) _onHide->Fire(*this);
}

void CraftObjectDescription::OnPointerDown(engine::PointerEvent& event) {
  if (UIDragItemCell::IsHeldByAnother(event)) return;
  _pressTime = engine::clock::Game();
  _finger = event;
  _isAsked = false;
  _isSeen = true;  // a press means that the player knows the item
  _isGlance = false;
}

void CraftObjectDescription::OnPointerUp(engine::PointerEvent&) { _finger = nullptr; }

void CraftObjectDescription::Glance() {
  const double now = engine::clock::Game();
  if (engine::UnderMouse() != &Owner()) {
    _restTime = now;
    _isSeen = false;
    if (std::exchange(_isGlance, false)) Dispose();
  } else if (!_isSeen && now > _restTime + _glanceTime) {
    _isSeen = _isGlance = true;
    Click();
  }
}

void CraftObjectDescription::OnFrame() {
  Glance();
  if (!_finger) return;
  if (_finger->dragging) {
    _finger = nullptr;
    if (_isAsked) Dispose();
  } else if (!_isAsked && engine::clock::Game() >= _pressTime + _longTapTime) {
    _isAsked = true;
    Click();
  }
}

void ItemObjectFindDescription::SetItem(const Item* item) {
  item ? SetItem(item->GetUid(), item->Icon) : SetItem("", "");
}

void ItemObjectFindDescription::SetItem(const std::string& name, const std::string& icon) {
  _name = name;
  _icon = icon;
}

}  // namespace game::items
