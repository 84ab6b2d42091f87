#pragma once

#include "engine/scene/Animator.hpp"
#include "game/hud/SelectorButton.hpp"

namespace game::hud {

/// A button that slides in and out.
class UIAnimatorButton : public UISelectorButton {
 public:
  /// Slides the button in or out. `onEndHide` runs when a visible button has slid out.
  void Show(bool state, ui::Action onEndHide = {});
  /// Slides the button out, calls `onChange` to change its looks, and slides the button back in.
  void ChangeView(ui::Action onChange);

 private:
  void EndHide();

  ui::Action _onEndHide;
  bool _isHiding = false;
  FIELDS_AFTER(UISelectorButton, UIAnimatorButton)
  OPERATIONS(UIAnimatorButton, EndHide)
};

}  // namespace game::hud
