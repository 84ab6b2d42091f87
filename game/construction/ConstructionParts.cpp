/*
 * Picks the nearest of a construction's attack points, and switches between two objects according
 * to the construction's angle.
 */
#include "game/construction/ConstructionParts.hpp"

#include <algorithm>
#include <glm/gtx/norm.hpp>

#include "engine/scene/Describe.hpp"
#include "game/core/MathUtils.hpp"

namespace game::construction {

glm::vec3 PointForAttack::GetNearPoint(const glm::vec3& last) const {
  const auto nearest = std::min_element(_points.begin(), _points.end(), [&](const auto& a, const auto& b) {
    // Squared distances give the same order without a square root.
    return glm::distance2(a->Position(), last) < glm::distance2(b->Position(), last);
  });
  // Without points, the caller gets its own position back.
  return nearest == _points.end() ? last : (*nearest)->Position();
}

void ChangeGameobjectByAngle::OnCreated() {
  _ordinary->SetActive(true);
  _rotated->SetActive(false);
}

bool ChangeGameobjectByAngle::IsAngleForChange() const {
  // The angle is relative to the parent, so turning the whole dove doesn't switch the objects.
  const float angle = Owner().LocalAngles().y;
  return std::any_of(_anglesForChange.begin(), _anglesForChange.end(),
                     [=](float each) { return core::MathUtils::IsNear(each, angle); });
}

void ChangeGameobjectByAngle::Apply() {
  const bool isRotated = IsAngleForChange();
  _ordinary->SetActive(!isRotated);
  _rotated->SetActive(isRotated);
}

COMPONENT(PointForAttack)
COMPONENT(WallMarker)
COMPONENT(ChangeGameobjectByAngle)

}  // namespace game::construction
