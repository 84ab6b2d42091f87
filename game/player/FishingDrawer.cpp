#include "game/player/FishingDrawer.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/graphics/RenderScene.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"
#include "game/player/HandTags.hpp"

namespace game::player {
namespace {

/// The part of the way to a goal that is covered in `seconds`, the same at every frame rate.
float Part(float perSecond, float seconds) { return 1 - std::exp(-perSecond * seconds); }

float WaterAt(const glm::vec3& point) {
  const auto& waters = engine::TheRenderScene().waters;
  return waters.empty() ? point.y : waters.front()->HeightAt(point);
}

}  // namespace

COMPONENT(FishingDrawer)

void FishingDrawer::OnCreated() { Owner().SetActive(false); }
void FishingDrawer::OnEnabled() { Run(HangLine()); }

void FishingDrawer::Listen(Action onCollide, Action onMiss, Action onEnd) {
  _onCollide = std::move(onCollide);
  _onMiss = std::move(onMiss);
  _onEnd = std::move(onEnd);
}

void FishingDrawer::Drop() {
  const auto* const tip = engine::World::Find<FishingRodTag>();
  const auto* const camera = engine::Camera::Main();
  if (!tip || !camera) return;
  _startPosition = tip->Owner();
  Owner().SetPosition(_startPosition->Position());
  Owner().SetRotation(camera->Owner().Rotation());
  _velocity = Owner().Forward() * (_speed * 0.5f);
  _isFishing = _flying = true;
  _isStrained = false;
  _nearness = _dip = _slack = 0;
  _fish->SetActive(false);
  _fish->SetLocalPosition({4, 0, 4});
  Owner().SetActive(true);
}

void FishingDrawer::Disable() {
  const bool wasOut = std::exchange(_isFishing, false);
  _flying = false;
  _tension->Owner().SetActive(false);
  Owner().SetActive(false);
  if (wasOut && _onEnd) _onEnd();
}

void FishingDrawer::OnLateFrame() {
  const float seconds = engine::clock::Delta();
  if (_flying)
    Fly(seconds);
  else
    Swim(seconds);
}

void FishingDrawer::Fly(float seconds) {
  const auto hit = player::MoveProjectile(Owner(), _velocity, _gravity, seconds, _mask);
  if (hit) return Land(*hit);
  if (IsProjectileLost(Owner())) _onMiss();
}

void FishingDrawer::Land(const engine::physics::Hit& hit) {
  _flying = false;
  Owner().SetPosition(hit.point);
  Owner().SetAngles({0, Owner().Angles().y, 0});
  if (hit.HitObject().Tag() != "Water") return _onMiss();
  _dipSpeed = -1.6f;
  _splash->PlayAt(hit.point);
  Ring(1.6f);
  _way = engine::Chance().Float(0, 360);
  _nibbleIn = 1.5f;
  _onCollide();
}

void FishingDrawer::SetFishNearness(float nearness) {
  const bool bit = _nearness >= 1, bites = nearness >= 1;
  _nearness = nearness;
  if (bites == bit) return;
  _tension->Owner().SetActive(bites);
  if (!bites) return;
  _voice->PlayOnce(engine::FindClip("fishing-bite"));
  _splash->PlayAt(Owner().Position());
  Ring(2.2f);
}

/// Moves the float, which the water lifts and the fish pulls down.
void FishingDrawer::Swim(float seconds) {
  const bool bites = _nearness >= 1;
  const float rest = _isStrained ? 0.05f : bites ? -0.14f : 0;
  const float tug = bites ? 3 * static_cast<float>(std::sin(engine::clock::Game() * 21)) : 0;
  _dipSpeed += ((rest - _dip) * 120 + tug) * seconds;
  _dipSpeed *= std::exp(-4.5f * seconds);
  _dip += _dipSpeed * seconds;

  const glm::vec3& place = Owner().Position();
  Owner().SetPosition({place.x, WaterAt(place), place.z});
  _float->SetLocalPosition({0, _dip, 0});
  const float lean = _isStrained ? 55 : std::clamp(_dipSpeed * 25, -25.f, 25.f);
  _float->SetLocalAngles({lean, 0, 0});
  MoveFish(seconds);
  if (_nearness > 0.55f && !bites && (_nibbleIn -= seconds) <= 0) Nibble();
}

/// Moves the fish, a shadow that comes nearer in ever smaller rounds.
void FishingDrawer::MoveFish(float seconds) {
  const float near = std::clamp(_nearness, 0.f, 1.f);
  _fish->SetActive(_nearness > 0);
  _way += (60 + 60 * near) * seconds;
  const float radius = 0.15f + 5 * (1 - near);
  const float angle = glm::radians(_way);
  const glm::vec3 goal(std::sin(angle) * radius, 0, std::cos(angle) * radius);
  const glm::vec3 from = _fish->LocalPosition();
  const glm::vec3 to = glm::mix(from, goal, Part(3, seconds));
  const glm::vec3& place = Owner().Position();
  _fish->SetLocalPosition({to.x, WaterAt(place + glm::vec3(to.x, 0, to.z)) - place.y + 0.03f, to.z});
  const glm::vec3 way = to - from;
  if (glm::length(glm::vec2(way.x, way.z)) > 0.0005f)
    _fish->SetLocalAngles({0, glm::degrees(std::atan2(way.x, way.z)), 0});
}

void FishingDrawer::Nibble() {
  _nibbleIn = engine::Chance().Float(0.5f, 1.4f);
  _dipSpeed -= engine::Chance().Float(0.4f, 0.8f);
  _voice->PlayOnce(engine::FindClip("fishing-nibble"), 0.8f);
  Ring(0.7f);
}

void FishingDrawer::Ring(float width) {
  if (_rings.empty()) return;
  const engine::Ref<engine::WorldSprite> ring = _rings[_nextRing++ % _rings.size()];
  engine::StopTweens(*ring);
  ring->Owner().SetActive(true);
  engine::Tween(*ring)
      .Value(0, 1, 1.8,
             [=](float part) {
               ring->Height = width * part;
               ring->Color.a = 0.8f * (1 - part);
             })
      .Then([=] { ring->Owner().SetActive(false); });
}

/// Draws the line at the end of each frame, when the rod has moved too.
engine::Routine FishingDrawer::HangLine() {
  for (;;) {
    co_await engine::EndOfFrame();
    BendLine(engine::clock::Delta());
  }
}

/// Lets the line sag. A fish that bites pulls it straight.
void FishingDrawer::BendLine(float seconds) {
  constexpr int kPoints = 14;
  const bool isTight = _flying || _isStrained || _nearness >= 1;
  _slack += ((isTight ? 0.f : 1.f) - _slack) * Part(isTight ? 14 : 2.5f, seconds);
  const glm::vec3 tip = _startPosition ? _startPosition->Position() : Owner().Position();
  const glm::vec3 end = _float->Position() + _float->Up() * 0.2f;
  const float sag = _slack * std::min(glm::distance(tip, end) * 0.09f, 0.9f);
  _line->Points.resize(kPoints);
  for (int point = 0; point < kPoints; ++point) {
    const float part = static_cast<float>(point) / (kPoints - 1);
    _line->Points[point] = glm::mix(tip, end, part) - glm::vec3(0, 4 * sag * part * (1 - part), 0);
  }
}

}  // namespace game::player
