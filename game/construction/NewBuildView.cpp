#include "game/construction/NewBuildView.hpp"

#include "engine/scene/Describe.hpp"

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

COMPONENT(NewBuildConstructionsView)
COMPONENT(NewBuildView)

}  // namespace game::construction
