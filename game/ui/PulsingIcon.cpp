#include "game/ui/PulsingIcon.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"

namespace game::ui {

COMPONENT(PulsingIcon)
COMPONENT(AnimationDoneDisable)

void PulsingIcon::Play(float seconds, float scale) {
  if (std::exchange(_playing, true)) return;
  _duration = std::max(0.25f, seconds);
  engine::Tween sprite(*_sprite);
  _tween = engine::Sequence(*this)
               .Add(sprite.Scale(glm::vec3(scale), _duration / 2).Ease(engine::Easing::InExpo))
               .Add(sprite.Scale(glm::vec3(1), _duration / 2).Ease(engine::Easing::OutExpo))
               .Call([this] { Reset(); })
               .Run();
}

}  // namespace game::ui
