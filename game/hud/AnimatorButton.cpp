#include "game/hud/AnimatorButton.hpp"

#include "engine/scene/Describe.hpp"

namespace game::hud {

COMPONENT(UIAnimatorButton)

void UIAnimatorButton::Show(bool state, ui::Action onEndHide) {
  auto* const animator = Owner().Find<engine::Animator>();
  if (!animator) return Owner().SetActive(state);
  _onEndHide = std::move(onEndHide);
  const bool wasHiding = std::exchange(_isHiding, !state);
  if (!Owner().IsActive())
    Owner().SetActive(state);
  else if (wasHiding == state)
    animator->SetTrigger(state ? "Show" : "Hide");
}

void UIAnimatorButton::ChangeView(ui::Action onChange) {
  Show(false, [this, onChange = std::move(onChange)] {
    onChange();
    Show(true);
  });
}

void UIAnimatorButton::EndHide() {
  if (!_isHiding) return;  // the button has been shown again meanwhile
  Owner().SetActive(false);
  ui::Do(std::exchange(_onEndHide, {}));
}

}  // namespace game::hud
