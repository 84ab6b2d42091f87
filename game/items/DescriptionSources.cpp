#include "game/items/DescriptionSources.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/interface/Pointer.hpp"
#include "engine/scene/Describe.hpp"

namespace game::items {

COMPONENT(ItemObjectDescription)
COMPONENT(CraftObjectDescription)
COMPONENT(ItemObjectFindDescription)

void ItemObjectDescription::Click() {
  if (_item) engine::NotBuilt("descriptions of items");
}

void CraftObjectDescription::OnPointerDown(engine::PointerEvent& event) {
  _pressTime = engine::clock::Game();
  _needClick = event;
}

void CraftObjectDescription::OnPointerUp(engine::PointerEvent&) { _needClick = nullptr; }

void CraftObjectDescription::OnFrame() {
  if (!_needClick || engine::clock::Game() < _pressTime + _longTapTime) return;
  if (!_needClick->dragging) Click();
  _needClick = nullptr;
}

void ItemObjectFindDescription::SetItem(const Item* item) {
  item ? SetItem(item->GetUid(), item->Icon) : SetItem("", "");
}

void ItemObjectFindDescription::SetItem(const std::string& name, const std::string& icon) {
  _name = name;
  _icon = icon;
}

void ItemObjectFindDescription::OnClick(engine::PointerEvent&) {
  if (!_name.empty()) engine::NotBuilt("descriptions of things to find");
}

}  // namespace game::items
