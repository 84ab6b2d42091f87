#pragma once

#include "engine/scene/Animator.hpp"
#include "game/hud/SelectorButton.hpp"

namespace game::hud {

/// A button that its animation moves in and out.
class UIAnimatorButton : public UISelectorButton {
 public:
  /// Moves the button in or out. `onEndHide` runs once a visible button is gone.
  void Show(bool state, ui::Action onEndHide = {});
  /// Slides out, changes its looks by `onChange`, and slides back in.
  void ChangeView(ui::Action onChange);

 private:
  void EndHide();

  ui::Action _onEndHide;
  bool _isHiding = false;
  FIELDS_AFTER(UISelectorButton, UIAnimatorButton)
  OPERATIONS(UIAnimatorButton, EndHide)
};

}  // namespace game::hud
