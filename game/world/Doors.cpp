#include "game/world/Doors.hpp"

#include <cmath>

#include "engine/audio/Audio.hpp"
#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::world {

COMPONENT(DoorController)
COMPONENT(DoorBunkerOpener)
COMPONENT(ExitBunkerTrigger)

namespace {

bool IsPlayer(const engine::Collider& body) { return body.Owner().Tag() == "Player"; }
bool IsSomebody(const engine::Collider& body) { return IsPlayer(body) || body.Owner().Tag() == "Enemy"; }

/// Frames, walls and floors always touch a door.
bool IsInItsWay(const engine::Collider& body) {
  static const engine::LayerMask kHouse{"ColliderBarier", "Wall", "Foundation", "Island"};
  return !IsSomebody(body) && !kHouse.Has(body.Owner().Layer());
}

}  // namespace

void DoorController::OnTriggerEnter(engine::Collider& other) {
  if (!IsSomebody(other)) return;
  if (IsPlayer(other))
    _isPlayerBlockedDoor = true;
  else if (!_isPlayerBlockedDoor)
    _isPlayerStay = true;
  _player = other.Owner();
  _collide = !_isCollision;
}

void DoorController::OnTriggerLeave(engine::Collider& other) {
  if (!IsSomebody(other)) return;
  (IsPlayer(other) ? _isPlayerBlockedDoor : _isPlayerStay) = false;
  _collide = false;
  _player = nullptr;
}

void DoorController::OnContactBegin(const engine::Contact& contact) {
  if (IsInItsWay(*contact.other)) _isCollision = true;
}

void DoorController::OnContactEnd(const engine::Contact& contact) {
  if (IsInItsWay(*contact.other)) _isCollision = false;
}

void DoorController::OnFrame() {
  if (_isPlayerStay)
    Open();
  else
    Close();
}

void DoorController::Open() {
  if (!_collide || !_player) return;
  const float yaw = Owner().LocalAngles().y, step = _step * 60 * engine::clock::Frame();
  const bool isBefore = Owner().ToLocal(_player->Position()).x < 0;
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
  const float part = std::min(_closeSpeed * engine::clock::Frame() / way, 1.f);
  Owner().SetLocalRotation(glm::slerp(now, _defaultRotate, part));
}

void DoorBunkerOpener::Open() {
  Owner().FindOrAdd<engine::AudioSource>().PlaySound("bunker-door");
  engine::Tween(*this).TurnLocal(_endAngle, _time).Then([this] { Owner().SetLocalAngles(glm::vec3(0)); });
}

}  // namespace game::world
