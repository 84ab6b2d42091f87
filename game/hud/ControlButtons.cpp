#include "game/hud/ControlButtons.hpp"

#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {

COMPONENT(UIControlButton)

void UIControlButton::SetIcon(const std::string& icon, bool isUsed) {
  _image->SetSprite(ui::UISupport::GetSprite(icon));
  _image->Color = isUsed ? _useColor : engine::Color();
}

void UIControlButton::SetDurability(float part) {
  _durabilityImage->SetEnabled(part > 0);
  _durabilityImage->Fill = part;
  _durabilityImage->Color = _damageColor.At(part);
}

void UIControlButton::SetAmmo(int amount) {
  _amountAmmoText->Owner().SetActive(amount >= 0);
  _amountAmmoText->SetText(std::to_string(amount));
}

void UIControlButton::Reload(float seconds) {
  engine::StopTweens(*_reload);
  engine::Tween(*_reload)
      .Value(1, 0, seconds, [this](float part) { _reload->Fill = part; })
      .Ease(engine::Easing::Linear);
}

void UIControlButton::OnFrame() {
  const float pulse = _isBlinking ? 0.06f * std::sin(static_cast<float>(engine::clock::Real()) * 7) : 0;
  _image->Owner().SetLocalScale(glm::vec3(1 + pulse));
}

}  // namespace game::hud
