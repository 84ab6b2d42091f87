// The buttons that use what the hands hold.
#pragma once

#include "game/hud/AnimatorButton.hpp"
#include "game/ui/Progress.hpp"

namespace game::hud {

/// An action button, which shows how long the action that it began takes.
class UIActionButton : public UIAnimatorButton {
 public:
  /// Whether a finger holds an action button down. The blow or the stroke of a tool is repeated meanwhile.
  static inline engine::Lasting<bool> IsHeld{false};

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  /// Call this at a press. If an action begins within half a second, the button shows how long it takes.
  void AwaitReload();

 private:
  void OnDisabled() override;
  void OnReload(float seconds);

  engine::Ref<ui::UIRoundProgressBar> _reload;
  FIELDS_AFTER(UISelectorButton, UIActionButton, _reload)
};

/// Shows what a press would do, how worn the tool for it is and how much ammunition there is.
class UIControlButton : public UIActionButton {
 public:
  void SetSprite(const std::string& icon, bool use);
  void SetDurability(float part);  // 0 shows none
  void SetAmmo(int amount);        // -1 shows none
  void Blink(bool on) { _isBlinking = on; }
  void SetButtonMain(bool on) { _border->Color = on ? _activeColor : _nonActiveColor; }

 private:
  void OnFrame() override;

  engine::Ref<engine::Image> _image, _border, _durabilityImage;
  engine::Ref<engine::Object> _ammoPanel;
  engine::Ref<engine::Label> _amountAmmoText;
  engine::Gradient _damageColor;
  engine::Color _activeColor, _nonActiveColor, _useColor;
  bool _isBlinking = false;

  FIELDS_AFTER(UIActionButton, UIControlButton, _image, _border, _durabilityImage, _ammoPanel,
               _amountAmmoText, _damageColor, _activeColor, _nonActiveColor, _useColor)
};

}  // namespace game::hud
