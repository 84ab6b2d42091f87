#include "game/startup/SceneLabels.hpp"

#include <glm/geometric.hpp>

#include "engine/scene/Describe.hpp"
#include "game/core/MathUtils.hpp"

namespace game::startup {

void UILine::Draw(float x1, float y1, float x2, float y2) {
  engine::Object& line = _line->Owner();
  const glm::vec2 from(x1, y1), to(x2, y2), middle = (from + to) * 0.5f;
  _line->SetWidth(glm::distance(from, to) / line.FindAbove<engine::Canvas>()->Scale());
  line.SetPosition({middle, 0});
  const glm::vec3 angles = line.Angles();
  line.SetAngles({angles.x, angles.y, core::MathUtils::PointDirection(to, from)});
}

COMPONENT(FoodDescriptionStatus)
COMPONENT(UILine)

}  // namespace game::startup
