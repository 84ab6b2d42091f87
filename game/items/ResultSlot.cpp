#include "game/items/ResultSlot.hpp"

#include "engine/scene/Describe.hpp"
#include "game/items/OwnedText.hpp"
#include "game/ui/Sprites.hpp"

namespace game::items {
namespace {

std::string CountText(int count, int current) {
  if (count == 0) return "";
  return current == -1 ? std::to_string(count) : OwnedText(count, current);
}

}  // namespace

COMPONENT(UIUpgradableResultSlot)

void UIUpgradableResultSlot::Set(const Item& item, int count, bool withGrayBackground, int current) {
  _item = &item;
  ui::UISupport::SetSprite(_image, item.Icon);
  const bool isGray = item.BackgroundIcon.empty() && withGrayBackground;
  ui::UISupport::SetSprite(_background, isGray ? "gray-icons" : item.BackgroundIcon);
  Set(CountText(count, current));
  Describe();
  Owner().SetActive(true);
}

void UIUpgradableResultSlot::Describe() {
  if (auto* const find = Owner().Find<ItemObjectFindDescription>()) find->SetItem(_item);
  if (auto* const item = Owner().Find<ItemObjectDescription>()) item->SetItem(_item);
  if (auto* const hint = Owner().Find<HintStatusComponent>())
    hint->Set(_item->GetUid(), &Owner(), {0, 50}, HintDirection::Above);
}

void UIUpgradableResultSlot::Set(const std::string& icon, int quantity) {
  ui::UISupport::SetSprite(_image, icon);
  Set(quantity < 1 ? "" : std::to_string(quantity));
}

void UIUpgradableResultSlot::Set(const std::string& text) {
  if (_count) _count->SetText(text);
}

void UIUpgradableResultSlot::IconsSet(const std::string& icon, const std::string& background) {
  ui::UISupport::SetSprite(_image, icon);
  if (auto* const find = Owner().Find<ItemObjectFindDescription>())
    find->SetEnabled(icon != "unknown_cell_02");
  if (!background.empty()) ui::UISupport::SetSprite(_background, background);
  Set("");
}

void UIUpgradableResultSlot::Dummy() {
  const engine::Color none{0, 0, 0, 0};
  if (_image) _image->Color = none;
  if (_count) _count->Color = none;
  if (_back) _back->Color = none;
}

}  // namespace game::items
