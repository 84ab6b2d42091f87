#include "game/hud/ControlButtons.hpp"

#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {

COMPONENT(UIActionButton)
COMPONENT(UIControlButton)

void UIActionButton::OnPointerDown(engine::PointerEvent& event) {
  AwaitReload();
  IsHeld = true;
  UISimpleButton::OnPointerDown(event);
}

void UIActionButton::OnPointerUp(engine::PointerEvent& event) {
  IsHeld = false;
  UISimpleButton::OnPointerUp(event);
}

void UIActionButton::OnDisabled() {
  IsHeld = false;
  UIAnimatorButton::OnDisabled();
}

void UIActionButton::AwaitReload() {
  const auto leave = [this] { player::ArmsDrawer::Reload.Leave(this, &UIActionButton::OnReload); };
  leave();
  player::ArmsDrawer::Reload.Listen(this, &UIActionButton::OnReload);
  engine::Later(*this, 0.5, leave).RealTime();
}

void UIActionButton::OnReload(float seconds) {
  if (_reload && _reload->Owner().IsActive()) _reload->StartProgress(seconds);
}

void UIControlButton::SetSprite(const std::string& icon, bool use) {
  _image->SetSprite(ui::UISupport::GetSprite(icon));
  _image->Color = use ? _useColor : engine::Color();
}

void UIControlButton::SetDurability(float part) {
  _durabilityImage->SetEnabled(part > 0);
  _durabilityImage->Fill = part;
  _durabilityImage->Color = _damageColor.At(part);
}

void UIControlButton::SetAmmo(int amount) {
  if (!_ammoPanel || !_amountAmmoText) return;
  _ammoPanel->SetActive(amount != -1);
  _amountAmmoText->SetText(std::to_string(amount));
}

void UIControlButton::OnFrame() {
  const float pulse = _isBlinking ? 0.06f * std::sin(static_cast<float>(engine::clock::Real()) * 7) : 0;
  _image->Owner().SetLocalScale(glm::vec3(1 + pulse));
}

}  // namespace game::hud
