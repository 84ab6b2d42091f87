#include "game/hud/Arrow.hpp"

#include "engine/scene/Describe.hpp"

namespace game::hud {

COMPONENT(Arrow)

void Arrow::OnFrame() {
  if (!std::exchange(_refresh, false) || !_parent) return;
  constexpr glm::vec2 kInwards[] = {{1, 0}, {-1, 0}, {0, -1}, {0, 1}};
  const glm::vec2 half = glm::vec2(_parent->Width(), _parent->Height()) / 2.f;
  Owner().SetPosition(_parent->Owner().ToWorld({-half * kInwards[static_cast<int>(_orientation)], 0}));
}

}  // namespace game::hud
