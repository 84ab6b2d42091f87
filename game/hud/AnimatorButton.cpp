#include "game/hud/AnimatorButton.hpp"

#include "engine/scene/Describe.hpp"

namespace game::hud {

COMPONENT(UIAnimatorButton)

void UIAnimatorButton::Show(bool state, ui::Action onEndHide) {
  _onEndHide = std::move(onEndHide);
  const bool wasHiding = std::exchange(_isHiding, !state);
  if (!Owner().IsActive())
    Owner().SetActive(state);
  else if (wasHiding == state)
    Owner().Find<engine::Animator>()->SetTrigger(state ? "Show" : "Hide");
}

void UIAnimatorButton::EndHide() {
  if (!_isHiding) return;  // it was called back
  Owner().SetActive(false);
  ui::Do(std::exchange(_onEndHide, {}));
}

}  // namespace game::hud
