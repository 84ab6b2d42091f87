#include "game/core/Caster.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"

namespace game::core {

COMPONENT(TriggerPlayerDetect)

bool IsBehindWall(const glm::vec3& point, const glm::vec3& eyes, engine::LayerMask walls) {
  constexpr float kBefore = 0.02f;  // metres
  const glm::vec3 way = point - eyes;
  const float distance = glm::length(way) - kBefore;
  return distance > 0 &&
         engine::physics::Raycast({eyes, way}, distance, walls, engine::physics::Triggers::Ignore)
             .has_value();
}

bool IsVisibleFrom(const engine::Object& object, const glm::vec3& eyes) {
  const engine::Collider* body = nullptr;
  for (const engine::Object* part = &object; part; part = part->Parent()) {
    const auto* const here = part->Find<engine::Collider>();
    if (here && !IsBehindWall(here->ClosestPoint(eyes), eyes)) return true;
    if (here) body = here;
  }
  return !body && !IsBehindWall(object.Position(), eyes);
}

bool IsSeen(const engine::physics::Hit& hit, const glm::vec3& eyes) {
  static const engine::LayerMask kMarks{"UI"};
  return !IsBehindWall(hit.point, eyes) ||
         (kMarks.Has(hit.HitObject().Layer()) && IsVisibleFrom(hit.HitObject(), eyes));
}

auto PointOnLayer::Get(const glm::vec3& point, engine::LayerMask mask) -> Point {
  const auto hit = engine::physics::Raycast({point, {0, -1, 0}}, 2 * point.y, mask);
  return hit ? Point(hit->point) : std::nullopt;
}

auto PointOnLayer::Get(const glm::vec3& point, const std::string& layer) -> Point {
  if (engine::LayerNumber(layer) >= 0) return Get(point, engine::LayerMask{layer});
  engine::LogError("Can't find layer = '" + layer + "'");
  return std::nullopt;
}

glm::vec3 PointOnLayer::RandomInCircle(engine::LayerMask mask, const glm::vec3& centre, float radius,
                                       float ignoreRadius, int tryCount, float maxHeight) {
  const glm::vec3 middle(engine::Round(centre.x), engine::Round(centre.y), engine::Round(centre.z));
  std::string tried;
  for (int attempt = 0; attempt <= tryCount; ++attempt) {
    const glm::vec2 offset = engine::Chance().PointInCircle() * engine::Chance().Float(ignoreRadius, radius);
    const glm::vec3 above = middle + glm::vec3(offset.x, maxHeight, offset.y);
    if (const Point ground = Get(above, mask)) return *ground;
    tried += engine::Format("\n{0}, {1}", offset.x, offset.y);
  }
  engine::LogError(
      engine::Format("Can't generate point around {0}, {1}, {2} for {3} attempts. Return centr.{4}", centre.x,
                     centre.y, centre.z, tryCount, tried));
  return centre;
}

void TriggerPlayerDetect::Tell(engine::Collider& other, bool isInside) {
  if (!IsEnabled() || other.Owner().Tag() != "Player") return;
  if (!_detect) _detect = Owner().FindBelow<IPlayerDetect>();
  if (_detect) _detect->PlayerDetect(isInside);
}

}  // namespace game::core
