// The action buttons of the play screen.
#pragma once

#include "game/ui/Buttons.hpp"

namespace game::hud {

/// Shows what a press would do, how worn the tool for it is and how much it has to shoot.
class UIControlButton : public ui::UISimpleButton {
 public:
  void SetIcon(const std::string& icon, bool isUsed);
  void SetDurability(float part);  // 0 shows none
  void SetAmmo(int amount);        // below 0 shows none
  void SetBlink(bool on) { _isBlinking = on; }
  void SetButtonMain(bool on) { _border->Color = on ? _activeColor : _nonActiveColor; }
  /// It can't be used for so many seconds.
  void Reload(float seconds);

 private:
  void OnFrame() override;

  engine::Ref<engine::Image> _image, _border, _durabilityImage, _reload;
  engine::Ref<engine::Label> _amountAmmoText;
  engine::Gradient _damageColor;
  engine::Color _activeColor, _nonActiveColor, _useColor;
  bool _isBlinking = false;

  FIELDS(UIControlButton, _image, _border, _durabilityImage, _reload, _amountAmmoText, _damageColor,
         _activeColor, _nonActiveColor, _useColor)
};

}  // namespace game::hud
