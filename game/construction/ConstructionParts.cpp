#include "game/construction/ConstructionParts.hpp"

#include <algorithm>
#include <glm/gtx/norm.hpp>

#include "engine/scene/Describe.hpp"
#include "game/core/MathUtils.hpp"

namespace game::construction {

glm::vec3 PointForAttack::GetNearPoint(const glm::vec3& last) const {
  const auto nearest = std::min_element(Points.begin(), Points.end(), [&](const auto& a, const auto& b) {
    return glm::distance2(a->Position(), last) < glm::distance2(b->Position(), last);
  });
  return nearest == Points.end() ? last : (*nearest)->Position();
}

void ChangeGameobjectByAngle::OnCreated() {
  Ordinary->SetActive(true);
  Rotated->SetActive(false);
}

bool ChangeGameobjectByAngle::IsAngleForChange() const {
  const float angle = Owner().LocalAngles().y;
  return std::any_of(AnglesForChange.begin(), AnglesForChange.end(),
                     [=](float each) { return core::MathUtils::IsNear(each, angle); });
}

void ChangeGameobjectByAngle::Apply() {
  const bool isRotated = IsAngleForChange();
  Ordinary->SetActive(!isRotated);
  Rotated->SetActive(isRotated);
}

COMPONENT(PointForAttack)
COMPONENT(WallMarker)
COMPONENT(ChangeGameobjectByAngle)
COMPONENT(WaterFloats)

}  // namespace game::construction
