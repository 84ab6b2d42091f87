#include "game/items/DragItem.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"

namespace game::items {

COMPONENT(UIDragItem)

void UIDragItem::OnStarted() {
  Owner().MoveToLast();
  Hide();
  _screenObserver = core::kScreenState.Read(*_observerManager);
  _screenObserver->Update.Listen(this, &UIDragItem::OnScreenState);
}

void UIDragItem::OnScreenState(core::ScreenState state) {
  if (state == core::ScreenState::None) Hide();
}

void UIDragItem::SetItem(const std::string& spriteName, const std::string& amount) {
  if (spriteName.empty()) {
    Hide();
  } else {
    Show(false);
    ui::UISupport::SetSprite(_icon, spriteName);
  }
  _amount->SetText(amount);
}

void UIDragItem::SetItem(engine::SpriteRef sprite, ui::ColorType color) {
  Show(true);
  _skinCell->Set(std::move(sprite), color);
}

void UIDragItem::Show(bool isSkin) {
  Owner().MoveToLast();  // in front of windows that were made later
  Owner().Find<engine::Group>()->Alpha = 1;
  ui::SceneObjectHelpers::SetActive(_skinCell, isSkin);
  _icon->SetEnabled(!isSkin);
  _amount->SetEnabled(!isSkin);
}

void UIDragItem::Hide() {
  if (auto* const picture = Owner().Find<engine::Group>()) picture->Alpha = 0;
}

void UIDragItem::MoveTo(const glm::vec2& point) { Owner().SetPosition({point, Owner().Position().z}); }

}  // namespace game::items
