#include "game/construction/PreviewRayCaster.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/World.hpp"
#include "game/core/MathUtils.hpp"

namespace game::construction {

std::optional<glm::vec3> HorizontalPlane::Cast(const glm::vec3& position, float pitch) const {
  const engine::Camera* const camera = engine::Camera::Main();
  if (!camera) return std::nullopt;
  const float height = (pitch < 180 ? _coordinates.Floor(position) : _coordinates.Ceil(position)).y;
  const glm::vec3 eyes = camera->Owner().Position(), ahead = camera->Owner().Forward();
  if (core::MathUtils::IsNear(ahead.y, 0)) return std::nullopt;
  const float way = (height - eyes.y) / ahead.y;
  if (way <= 0) return std::nullopt;
  const glm::vec3 hit = eyes + ahead * way;
  return glm::vec3(hit.x, height, hit.z);
}

std::optional<glm::vec3> PreviewRayCaster::Cast() {
  const engine::Camera* const camera = GetCamera();
  if (!camera) return std::nullopt;
  return _plane.Cast(Feet(camera->Owner().Position()), camera->Owner().Angles().x);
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
  const auto hits = engine::physics::CastAll({eyes.Position(), eyes.Forward()}, farthest);
  for (const bool heads : {false, true})
    for (const engine::physics::Hit& hit : hits) {
      engine::Object& object = hit.HitObject();
      if (engine::Contains(object.Name(), "Head") != heads) continue;
      if (IsPiece(object, types)) return &object;
      if (object.Parent() && IsPiece(*object.Parent(), types)) return object.Parent();
    }
  return nullptr;
}

bool PreviewRayCaster::IsStoodOn(const engine::Object& piece) const {
  const engine::Camera* const camera = GetCamera();
  if (!camera) return false;
  const auto floor =
      engine::physics::Cast({camera->Owner().Position(), {0, -1, 0}}, _settings.Height * 1.25f,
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
