#include "game/construction/PreviewRayCaster.hpp"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/base/Text.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/World.hpp"
#include "game/core/MathUtils.hpp"

namespace game::construction {

using enum NewConstructionTypes;

std::optional<glm::vec3> HorizontalPlane::Cast(const glm::vec3& position, const View& view) const {
  const float height = (view.Ahead.y > 0 ? _coordinates.Ceil(position) : _coordinates.Floor(position)).y;
  if (core::MathUtils::IsNear(view.Ahead.y, 0)) return std::nullopt;
  const float way = (height - view.Eyes.y) / view.Ahead.y;
  if (way <= 0) return std::nullopt;
  const glm::vec3 hit = view.Eyes + view.Ahead * way;
  return glm::vec3(hit.x, height, hit.z);
}

std::optional<View> PreviewRayCaster::GetView() const {
  const engine::Camera* const camera = GetCamera();
  return camera ? std::optional(View{camera->Owner().Position(), camera->Owner().Forward()}) : std::nullopt;
}

std::optional<engine::physics::Hit> PreviewRayCaster::Hides(const glm::vec3& eyes,
                                                            const glm::vec3& point) const {
  const engine::LayerMask built{_settings.LayerForWall, _settings.LayerForFloor};
  const glm::vec3 way = point - eyes;
  return engine::physics::Raycast({eyes, way}, glm::length(way), built, engine::physics::Triggers::Ignore);
}

bool PreviewRayCaster::IsPiece(const engine::Object& object, const Types& types) const {
  if (!_data.IsBuilding(object)) return false;
  const NewConstructionsValue* const row = _constructions.Get(_data.Get(object.Id())->Uid);
  return types.empty() || (row && std::ranges::count(types, row->Type) > 0);
}

engine::Object* PreviewRayCaster::CastAtPiece(float farthest, const Types& types) const {
  const engine::Camera* const camera = GetCamera();
  if (!camera) return nullptr;
  const engine::Object& eyes = camera->Owner();
  const auto hits = engine::physics::RaycastAll({eyes.Position(), eyes.Forward()}, farthest);
  for (const bool heads : {false, true})
    for (const engine::physics::Hit& hit : hits) {
      engine::Object& object = hit.HitObject();
      if (engine::Contains(object.Name(), "Head") != heads) continue;
      if (IsPiece(object, types)) return &object;
      if (object.Parent() && IsPiece(*object.Parent(), types)) return object.Parent();
    }
  return nullptr;
}

std::optional<engine::physics::Hit> PreviewRayCaster::MeetWall(const glm::vec3& from,
                                                               const glm::vec3& way) const {
  const auto hits = engine::physics::RaycastAll({from, way}, glm::length(way), {_settings.LayerForWall},
                                                engine::physics::Triggers::Ignore);
  const auto wall = std::ranges::find_if(hits, [this](const engine::physics::Hit& hit) {
    const engine::Object& object = hit.HitObject();
    return !IsPiece(object, {Pillar}) && !(object.Parent() && IsPiece(*object.Parent(), {Pillar}));
  });
  return wall == hits.end() ? std::nullopt : std::optional(*wall);
}

bool PreviewRayCaster::IsStoodOn(const engine::Object& piece) const {
  const engine::Camera* const camera = GetCamera();
  if (!camera) return false;
  const auto floor =
      engine::physics::Raycast({camera->Owner().Position(), {0, -1, 0}}, _settings.Height * 1.25f,
                               engine::LayerMask{_settings.LayerForFloor}, engine::physics::Triggers::Ignore);
  return floor && (&floor->HitObject() == &piece || floor->HitObject().Parent() == &piece);
}

glm::vec3 PreviewRayCaster::Floor(const glm::vec3& position, const glm::vec3& size) const {
  return Coordinates::Snap(position, {size.x, _settings.Height, size.z});
}

glm::vec3 PreviewRayCaster::Feet(const glm::vec3& eyes) const {
  constexpr float kKnees = 1;  // metres below the eyes
  const float storey = std::floor(std::max(0.f, eyes.y - kKnees) / _settings.Height);
  return {eyes.x, storey * _settings.Height, eyes.z};
}

glm::vec3 PreviewRayCaster::GetPlayerPosition() {
  if (!_player) _player = engine::World::Find<player::Movement>();
  return _player ? _player->Owner().LocalPosition() : glm::vec3(0);
}

}  // namespace game::construction
