#include "game/terrain/Relief.hpp"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>
#include <glm/trigonometric.hpp>

namespace game::terrain {
namespace {

float Soft(float part) {
  part = std::clamp(part, 0.f, 1.f);
  return part * part * (3 - 2 * part);
}

}  // namespace

float Noise(const glm::vec2& at, float length, int seed) {
  const glm::vec2 turn = at * (glm::two_pi<float>() / length);
  const auto phase = static_cast<float>(seed);
  return 0.4f * std::sin(turn.x * 0.9f + turn.y * 0.35f + phase) +
         0.35f * std::sin(turn.y * 1.1f - turn.x * 0.5f + phase * 2.3f) +
         0.25f * std::sin(turn.x * 1.9f + turn.y * 1.7f + phase * 4.1f);
}

Way::Spot Way::Near(const glm::vec2& point) const {
  Spot nearest{INFINITY, {}, {}, 0};
  for (size_t i = 1; i < Path.size(); ++i) {
    const glm::vec2 along = Path[i] - Path[i - 1], to = point - Path[i - 1];
    const float part = std::clamp(glm::dot(to, along) / std::max(glm::dot(along, along), 1e-6f), 0.f, 1.f);
    const float distance = glm::distance(to, along * part);
    if (distance < nearest.distance) nearest = {distance, Path[i - 1], Path[i], part};
  }
  return nearest;
}

glm::vec2 Floor::Inside(const glm::vec2& point) const {
  const float sine = std::sin(glm::radians(turn)), cosine = std::cos(glm::radians(turn));
  const glm::vec2 to = point - at;
  return {to.x * cosine - to.y * sine, to.x * sine + to.y * cosine};
}

float Floor::DistanceTo(const glm::vec2& point) const {
  return glm::length(glm::max(glm::abs(Inside(point)) - half, 0.f));
}

float Relief::WayToWater(float angle) const {
  const float place = angle / 360 * static_cast<float>(Shore.size()), whole = std::floor(place);
  const size_t before = static_cast<size_t>(whole) % Shore.size();
  return glm::mix(Shore[before], Shore[(before + 1) % Shore.size()], place - whole);
}

float Relief::Out(const glm::vec2& at) const {
  const float angle = glm::degrees(std::atan2(at.y, at.x));
  return glm::length(at) / WayToWater(angle < 0 ? angle + 360 : angle);
}

float Relief::WildHeightAt(const glm::vec2& at) const {
  const float out = Out(at);
  float height = Rings.back().y;
  for (size_t i = Rings.size() - 1; i > 0; --i)
    if (out <= Rings[i].x)
      height = glm::mix(Rings[i - 1].y, Rings[i].y, (out - Rings[i - 1].x) / (Rings[i].x - Rings[i - 1].x));
  for (const Hill& hill : Hills) {
    const float nearness = 1 - glm::distance(at, hill.At) / hill.Radius;
    if (nearness > 0) height = glm::mix(height, hill.Height, Soft(nearness / (1 - hill.Flat)));
  }
  return height + Bumps * Noise(at, 11, 1) * Soft(height - 0.4f);
}

float Relief::HeightAt(const glm::vec2& at) const {
  float height = WildHeightAt(at);
  for (const Way& way : Ways) {
    constexpr float kBank = 2;  // metres beside a way in which the ground comes to the way's height
    const Way::Spot near = way.Near(at);
    const float beside = near.distance - way.Width / 2;
    if (beside > kBank) continue;
    const float even = glm::mix(WildHeightAt(near.from), WildHeightAt(near.to), near.part) - 0.05f;
    height = glm::mix(height, even, Soft(1 - beside / kBank));
  }
  for (const Floor& floor : floors) {
    const float beside = floor.DistanceTo(at);
    if (beside < floor.rim) height = glm::mix(height, floor.height, Soft(1 - beside / floor.rim));
  }
  return height;
}

}  // namespace game::terrain
