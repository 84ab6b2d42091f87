#include "game/construction/NewBuildView.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::construction {

engine::Object& NewBuildConstructionsView::Create(engine::Object& original, const glm::vec3& position,
                                                  const glm::vec3& angle) {
  engine::Object& building = engine::Copy(original, &Owner());
  building.SetPosition(position);
  building.SetAngles(angle);
  _buildings.push_back(building);
  return building;
}

engine::Object* NewBuildConstructionsView::GetBuilding(int instanceId) const {
  for (engine::Object* const building : _buildings)
    if (building && building->Id() == instanceId) return building;
  return nullptr;
}

void NewBuildConstructionsView::DestroyBuilding(int instanceId) {
  engine::Object* const building = GetBuilding(instanceId);
  if (!building) return;
  std::erase_if(_buildings, [=](engine::Object* each) { return !each || each == building; });
  building->Destroy();
}

void NewBuildConstructionsView::Rotate(int instanceId, float newAngle) {
  engine::Object* const building = GetBuilding(instanceId);
  if (!building) return;
  glm::vec3 angles = building->Angles();
  angles.y = newAngle;
  building->SetAngles(angles);
}

void Settle(engine::Object& building) {
  const glm::vec3 place = building.LocalPosition();
  building.SetLocalPosition(place + glm::vec3(0, 0.12f, 0));
  engine::Tween(building).MoveLocal(place, 0.14).Ease(engine::Easing::InQuad);
}

COMPONENT(NewBuildConstructionsView)
COMPONENT(BuilderPreview)
COMPONENT(NewBuildView)

}  // namespace game::construction
