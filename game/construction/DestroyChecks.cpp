#include "game/construction/DestroyChecks.hpp"

#include <algorithm>
#include <glm/vector_relational.hpp>

#include "engine/base/Text.hpp"
#include "engine/physics/Physics.hpp"
#include "game/construction/ConstructionParts.hpp"

namespace game::construction {
namespace {

using enum NewConstructionTypes;

/// The first part whose name tells that it is the top, on which a floor above rests.
const engine::Object* FindHead(const engine::Object& part) {
  if (engine::Contains(engine::Lower(part.Name()), "head")) return &part;
  for (const engine::Object* const child : part.Children())
    if (const engine::Object* const head = FindHead(*child)) return head;
  return nullptr;
}

}  // namespace

bool CheckFloorForDestroy::IsCan(const NewBuildValue& value, const NewConstructionsValue& construction,
                                 const engine::Object*) const {
  if (_data.IsDataCollide(construction.Size, value.Position, _settings.OrdinaryGroup)) return false;
  NewBuildRecords walls;
  if (!_data.IsDataCollide(construction.Size, value.Position, walls, _settings.WallGroup)) return true;
  return std::any_of(walls.begin(), walls.end(), [this](const NewBuildRecord& wall) {
    NewBuildRecords floors;
    return _data.IsDataCollide(_data.GetSize(wall->Uid), wall->Position, floors, {Floor, InWater}) &&
           floors.size() > 1;
  });
}

bool CheckWallForDestroy::IsCan(const NewBuildValue& value, const NewConstructionsValue& construction,
                                const engine::Object* building) const {
  return !building || (CheckDecor(building) && CheckHead(value, building, construction));
}

bool CheckWallForDestroy::CheckDecor(const engine::Object* building) const {
  const auto markers = building->FindAllBelow<WallMarker>();
  return std::none_of(markers.begin(), markers.end(), [this](const WallMarker* marker) {
    return marker->Point && _data.IsDataCollide(glm::vec3(0.2f), marker->Point->Position(), {WallDecor});
  });
}

bool CheckWallForDestroy::CheckHead(const NewBuildValue& value, const engine::Object* building,
                                    const NewConstructionsValue& construction) const {
  const engine::Object* const head = FindHead(*building);
  const auto* const collider = head ? head->Find<engine::BoxCollider>() : nullptr;
  if (!collider) return true;

  const engine::Box box{value.Position + collider->GetCenter(),
                        collider->GetSize() * 0.5f - glm::vec3(0.1f, 0, 0.1f)};
  const engine::LayerMask floors{_settings.LayerForFloor};
  if (engine::physics::OverlapBox(box, floors).empty()) return true;
  if (construction.Type == Wall) return false;
  const auto above = engine::physics::SweepBoxAll(box, {0, 1, 0}, _settings.Height * 0.25f, floors);
  return std::none_of(above.begin(), above.end(),
                      [this](const engine::physics::Hit& hit) { return IsOnlySupport(hit.HitObject()); });
}

/// Whether a single wall or pillar is left below the floor.
bool CheckWallForDestroy::IsOnlySupport(const engine::Object& floor) const {
  const engine::Box box{floor.Position(), {_settings.Grid * 0.5f, 0.25f, _settings.Grid * 0.5f}};
  const auto supports = engine::physics::SweepBoxAll(box, {0, -1, 0}, _settings.Height * 0.25f,
                                                     engine::LayerMask{_settings.LayerForWall});
  return std::count_if(supports.begin(), supports.end(),
                       [](const engine::physics::Hit& hit) { return hit.HitObject().Name() != "Head"; }) == 1;
}

}  // namespace game::construction
