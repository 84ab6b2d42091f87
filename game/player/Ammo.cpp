#include "game/player/Ammo.hpp"

#include <glm/geometric.hpp>

#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::player {
namespace {

constexpr float kGravity = 9.8f;
constexpr double kStays = 0.5, kLongest = 4;  // seconds that an arrow sticks, and that it flies at most

}  // namespace

COMPONENT(Ammo)

void Ammo::Inject(core::LongrangeHit& longrangeHit, FxSpawner& fx) {
  _longrangeHit = &longrangeHit;
  _fxSpawner = &fx;
}

void Ammo::Fly(const glm::vec3& way) {
  _velocity = glm::normalize(way) * kSpeed;
  Owner().LookAt(Owner().Position() + way);
  Owner().DestroyAfter(kLongest);
}

void Ammo::FlyTo(engine::Object& enemy, const glm::vec3& point) {
  Owner().LookAt(point);
  const glm::vec3 from = Owner().Position(), way = point - from;
  engine::Tween(*this)
      .Move(point, glm::length(way) / kSpeed)
      .Ease(engine::Easing::InQuad)
      .Then([=, this, enemy = engine::Ref(enemy)] {
        const auto sea = engine::physics::Raycast({from, way}, glm::length(way), {"Water"});
        if (sea) _fxSpawner->Spawn("Water", sea->point, {1, 0, 0, 0});
        if (!enemy) return Owner().Destroy();
        StickIn(*enemy);
        _longrangeHit->Fire(enemy, &Owner());
      });
}

void Ammo::OnFrame() {
  const float seconds = engine::clock::Delta();
  if (!_velocity || seconds <= 0) return;
  static const engine::LayerMask kPassed{"Ignore Raycast", "ColliderBarier", "Player", "Arms", "UI"};
  const glm::vec3 from = Owner().Position(), step = *_velocity * seconds;
  const auto hit =
      engine::physics::Raycast({from, step}, glm::length(step), engine::LayerMask(~kPassed.bits));
  if (hit) return Meet(hit->HitObject(), hit->point);
  Owner().SetPosition(from + step);
  Owner().LookAt(from + step * 2.f);
  _velocity->y -= kGravity * seconds;
}

void Ammo::Meet(engine::Object& thing, const glm::vec3& point) {
  _velocity.reset();
  Owner().SetPosition(point);
  const std::string& layer = engine::LayerName(thing.Layer());
  const bool isWater = layer == "Water";
  if (isWater) _fxSpawner->Spawn("Water", point, {1, 0, 0, 0});
  const bool isTarget = engine::Contains(thing.Name(), "Target");
  if (isWater || (layer == "Station" && !isTarget)) return Owner().Destroy();
  StickIn(thing);
  _longrangeHit->Fire(&thing, &Owner());
}

void Ammo::StickIn(engine::Object& thing) {
  Owner().SetParent(&thing, engine::Object::Keep::World);
  Owner().DestroyAfter(kStays);
}

}  // namespace game::player
