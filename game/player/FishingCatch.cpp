#include "game/player/FishingCatch.hpp"

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/player/ThingInHand.hpp"

namespace game::player {

using engine::Easing;

COMPONENT(FishingCatch)

glm::vec3 FishingCatch::BeforeTheEyes() {
  const engine::Object& eyes = engine::Camera::Main()->Owner();
  return eyes.Position() + eyes.Forward() * 0.62f - eyes.Right() * 0.12f - eyes.Up() * 0.1f;
}

/// Begins to show the item, with a splash and a sound. False without a model of the item, or without a
/// camera.
bool FishingCatch::Take(const std::string& item, const glm::vec3& from, const char* sound) {
  engine::StopTweens(*this);
  if (_thing) _thing->Destroy();
  _from = from;
  Owner().SetPosition(from);
  Owner().SetLocalScale(glm::vec3(1));
  _splash->PlayAt(from);
  _voice->PlaySound(sound);
  _thing = PutInHand(*_container, item, Owner());
  return _thing && engine::Camera::Main();
}

void FishingCatch::Show(const std::string& item, const glm::vec3& from) {
  if (!Take(item, from, "fishing-catch")) return;
  _drops->Play();
  engine::Tween tween(*this);
  engine::Sequence(*this)
      .Add(tween.Value(0, 1, 0.7, [this](float part) { Fly(part); }).Ease(Easing::Linear))
      .Add(tween.Value(0, 1, 1.5, [this](float part) { Present(part); }).Ease(Easing::Linear))
      .Call([this] { _thing->Destroy(); })
      .Run();
}

void FishingCatch::Lose(const glm::vec3& from) {
  if (!Take("Fish", from, "fishing-escape")) return;
  const engine::Object& eyes = engine::Camera::Main()->Owner();
  _to = from + engine::FromAngles({0, eyes.Angles().y + 35, 0}) * glm::vec3(0, 0, 2);
  engine::Sequence(*this)
      .Add(engine::Tween(*this).Value(0, 1, 0.75, [this](float part) { Leap(part); }).Ease(Easing::Linear))
      .Call([this] { Dive(); })
      .Run();
}

/// Turns the catch's side to the player, plus `angle` degrees.
void FishingCatch::Turn(float angle) {
  Owner().SetAngles({0, engine::Camera::Main()->Owner().Angles().y + 125 + angle, 0});
}

/// Moves the catch in a high arc to the player's eyes, wherever they look meanwhile.
void FishingCatch::Fly(float part) {
  const glm::vec3 straight = glm::mix(_from, BeforeTheEyes(), part);
  Owner().SetPosition(straight + glm::vec3(0, 5 * part * (1 - part), 0));
  Turn(2 * 360 * part);
}

void FishingCatch::Present(float part) {
  const float leaving = std::max(0.f, (part - 0.8f) / 0.2f);
  Owner().SetPosition(BeforeTheEyes() - glm::vec3(0, 0.7f * leaving * leaving, 0));
  Turn(60 * part);
}

void FishingCatch::Leap(float part) {
  const float rise = 4 * part * (1 - part);
  Owner().SetPosition(glm::mix(_from, _to, part) + glm::vec3(0, 1.2f * rise - 0.2f, 0));
  Owner().SetLocalScale(glm::vec3(4));
  const glm::vec3 way = _to - _from;
  Owner().SetAngles({(part - 0.5f) * 150, glm::degrees(std::atan2(way.x, way.z)), 0});
}

void FishingCatch::Dive() {
  _splash->PlayAt(_to);
  _voice->PlayOnce(engine::FindClip("splash"), 0.6f);
  _thing->Destroy();
}

}  // namespace game::player
