#include "game/world/Doors.hpp"

#include <algorithm>
#include <cmath>

#include "engine/audio/Audio.hpp"
#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/core/AudioPlayer.hpp"

namespace game::world {

COMPONENT(DoorController)
COMPONENT(DoorBunkerOpener)
COMPONENT(ExitBunkerTrigger)

namespace {

bool IsPlayer(const engine::Collider& body) { return body.Owner().Tag() == "Player"; }
bool IsSomebody(const engine::Collider& body) { return IsPlayer(body) || body.Owner().Tag() == "Enemy"; }

/// Whether a body stops the door. The house doesn't, since its walls and floors always touch the door.
bool IsInItsWay(const engine::Collider& body) {
  static const engine::LayerMask kHouse{"ColliderBarier", "Wall", "Foundation", "Island"};
  return !IsSomebody(body) && !kHouse.Has(body.Owner().Layer());
}

}  // namespace

void DoorController::OnTriggerEnter(engine::Collider& other) {
  if (!IsSomebody(other)) return;
  _bodies.emplace_back(other);
  _collide = !_isCollision;
}

void DoorController::OnTriggerLeave(engine::Collider& other) {
  std::erase_if(_bodies, [&](const auto& each) { return each.Get() == &other; });
}

void DoorController::OnContactBegin(const engine::Contact& contact) {
  if (IsInItsWay(*contact.other)) _isCollision = true;
}

void DoorController::OnContactEnd(const engine::Contact& contact) {
  if (IsInItsWay(*contact.other)) _isCollision = false;
}

void DoorController::OnFrame() {
  const bool isEnemyThere =
      std::ranges::any_of(_bodies, [](const auto& each) { return each && !IsPlayer(*each); });
  if (_isPlayerStay || isEnemyThere)
    Open();
  else
    Close();
}

void DoorController::Open() {
  if (!_collide || _bodies.empty() || !_bodies.front()) return;
  const float yaw = Owner().LocalAngles().y, step = _step * 60 * engine::clock::Delta();
  const bool isBefore = Owner().ToLocal(_bodies.front()->Owner().Position()).x < 0;
  const bool canOpen = isBefore ? yaw < _openAngle || yaw > 270 : yaw > 360 - _openAngle || yaw < 90;
  if (!canOpen) return;
  auto* const creak = Owner().Find<engine::AudioSource>();
  if (!std::exchange(_isOpen, true) && creak) creak->Play();
  const float turn = glm::radians(isBefore ? step : -step);
  Owner().SetLocalRotation(Owner().LocalRotation() * glm::angleAxis(turn, glm::vec3(0, 1, 0)));
}

void DoorController::Close() {
  const glm::quat& now = Owner().LocalRotation();
  const float way = glm::degrees(2 * std::acos(std::min(std::abs(glm::dot(now, _defaultRotate)), 1.f)));
  if (way < 0.01f) {
    _isOpen = false;
    return;
  }
  const float part = std::min(_closeSpeed * engine::clock::Delta() / way, 1.f);
  Owner().SetLocalRotation(glm::slerp(now, _defaultRotate, part));
}

void DoorBunkerOpener::Open() {
  core::AudioPlayer::PlayInScene(core::SoundType::BunkerDoor);  // the sound outlasts the bunker
  engine::Tween(*this).TurnLocal(_endAngle, _time).Then([this] { Owner().SetLocalAngles(glm::vec3(0)); });
}

}  // namespace game::world
