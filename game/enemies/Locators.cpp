#include "game/enemies/Locators.hpp"

#include <cmath>

#include "engine/base/Random.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"

namespace game::enemies {

COMPONENT(PlayerLocator)
COMPONENT(ZombieVision)
COMPONENT(PlayerIdler)
COMPONENT(BotLocator)
COMPONENT(ActiveBotLocator)

void AbstractLocator::InitializeLocator(ILocatorController& controller, float radius) {
  _controller = controller;
  _radius = radius;
}

void AbstractLocator::OnEnabled() {
  if (_isPause) return;
  // The first look is at a random time, so that not all enemies look in one frame.
  const float first = engine::Chance().Float(0, _timeInterval);
  _looking = engine::Repeat(*this, first, _timeInterval, [this] {
    if (_controller && _recipients) Look();
  });
}

void AbstractLocator::SetPause(bool pause) {
  if (std::exchange(_isPause, pause) == pause) return;
  _looking.Stop();
  if (IsRunning()) OnEnabled();
}

void PlayerLocator::Look() {
  const PlayerDamageRecipient* const player = _recipients->GetPlayer();
  if (!player) return _controller->SetLocate(false);
  const glm::vec3 place = player->Owner().Position(), way = place - Owner().Position();
  const float distance = glm::length(way);
  const bool isSeen = distance > _stopRadius && distance < _radius && IsInSight(way);
  if (isSeen) _controller->SetLocateTarget(place - way * (_stopRadius * _stopRadius / (distance * distance)));
  _controller->SetLocate(isSeen);
}

void ZombieVision::InitializeLocator(ILocatorController& controller, float radius) {
  _isHurt = static_cast<bool>(_controller);  // a second call means that the enemy has been hit
  PlayerLocator::InitializeLocator(controller, radius);
}

bool ZombieVision::IsInSight(const glm::vec3& way) const {
  const float distance = glm::length(way);
  return _isHurt || _controller->Locate() || distance < _hearing ||
         glm::dot(way, Owner().Forward()) > distance * std::cos(glm::radians(_angle / 2));
}

void PlayerIdler::Look() {
  constexpr float kAround = 50;
  if (_controller->Locate()) return;
  const auto stations = engine::physics::OverlapSphere(Owner().Position(), kAround, {"Station"});
  if (stations.empty()) return;
  const glm::vec3 place = engine::Chance().Any(stations)->Owner().Position();
  const bool isFar = glm::distance(place, Owner().Position()) >= 1;
  if (isFar) _controller->SetLocateTarget(place);
  _controller->SetLocate(isFar);
}

void BotLocator::InitializeLocator(ILocatorController& controller, float radius) {
  AbstractLocator::InitializeLocator(controller, radius);
  _viewLength = radius;
}

bool BotLocator::IsInView(const glm::vec3& point) const {
  constexpr float kBefore = 1.5f;  // metres; nearer targets are out of view
  const glm::vec3 there = glm::inverse(Owner().Rotation()) * (point - Owner().Position());
  return std::abs(there.x) < _viewWidth / 2 && there.z > kBefore && there.z < _viewLength;
}

void BotLocator::Look() {
  constexpr float kAlerted = 25;
  if (_isActiveBot) return;
  bool isNear = false;
  std::optional<glm::vec3> inView;
  for (const auto& target : _recipients->GetTargets()) {
    const glm::vec3 place = target->Owner().Position();
    isNear = isNear || glm::distance(place, Owner().Position()) <= _radius;
    if (!inView && IsInView(place)) inView = place;
  }
  if (inView) {
    _seen = inView;
    _viewLength = kAlerted;
  }
  if (_seen && isNear) _controller->SetLocateTarget(*_seen);
  _controller->SetLocate(_seen && isNear);
}

void ActiveBotLocator::InitializeLocator(ILocatorController& controller, float radius) {
  AbstractLocator::InitializeLocator(controller, radius);
  _discovered.clear();
}

bool ActiveBotLocator::IsChoice(const AbstractDamageRecipient& target) const {
  const bool isDecoy = dynamic_cast<const NoAttackRecipient*>(&target);
  const float times = isDecoy ? 3 : _discovered.contains(target.Owner().Id()) ? 2 : 1;
  return glm::distance(target.Owner().Position(), Owner().Position()) <= _radius * times;
}

void ActiveBotLocator::Look() {
  if (!_isActiveBot) return;
  for (const auto& target : _recipients->GetTargets()) {
    if (!IsChoice(*target)) continue;
    _discovered.insert(target->Owner().Id());
    _controller->SetLocateTarget(target->Owner().Position());
    _hunts = true;
    return _controller->SetLocate(true);
  }
  if (std::exchange(_hunts, false)) _controller->SetLocateTarget(Owner().Position());  // the stranger stops
  _controller->SetLocate(false);
}

}  // namespace game::enemies
