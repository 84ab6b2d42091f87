#include "game/enemies/Navigators.hpp"

#include "engine/base/Random.hpp"
#include "engine/navigation/NavMesh.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/Caster.hpp"

namespace game::enemies {

COMPONENT(WalkerRandom)
COMPONENT(Scavenger)
COMPONENT(Persecutor)

void WalkerRandom::Initialize(INavigatorController& controller, float maxDistance, float interval) {
  _controller = controller;
  _maxDistance = maxDistance;
  _timeInterval = interval;
  OnDisabled();
  if (IsRunning()) OnEnabled();
}

void WalkerRandom::OnEnabled() {
  _walking = engine::Repeat(*this, engine::Chance().Float(0, _timeInterval), _timeInterval, [this] {
    if (_controller) _controller->SetPoint(Choose());
  });
}

/// A random place around the enemy, or the enemy's own place when no ground is found.
glm::vec3 WalkerRandom::Choose() const {
  constexpr int kTries = 10;
  constexpr float kAbove = 100;
  const auto& mesh = engine::NavMesh::Current();
  const glm::vec3 here = Owner().Position();
  for (int attempt = 0; attempt < kTries; ++attempt) {
    const glm::quat turn = engine::FromAngles({0, engine::Chance().Float(0, 360), 0});
    const glm::vec3 there = here + turn * glm::vec3(0, 0, engine::Chance().Float(_minDistance, _maxDistance));
    const auto ground =
        mesh ? mesh->Nearest(there)
             : core::PointOnLayer::Get({there.x, kAbove, there.z}, engine::LayerMask{"Island"});
    if (ground) return *ground;
  }
  return here;
}

glm::vec3 Scavenger::Choose() const {
  constexpr float kThere = 2;
  const auto loot = engine::physics::OverlapSphere(Owner().Position(), _smell, {"DropContainer"});
  if (loot.empty()) return WalkerRandom::Choose();
  const glm::vec3 place = engine::Chance().Any(loot)->Owner().Position();
  return glm::distance(place, Owner().Position()) > kThere ? place : WalkerRandom::Choose();
}

void Persecutor::Initialize(INavigatorController& controller, float reaction) {
  _controller = controller;
  _reaction = reaction;
}

void Persecutor::OnEnabled() {
  _following = engine::Repeat(*this, _reaction, _timeInterval, [this] { Follow(); });
}

void Persecutor::Follow() {
  const PlayerDamageRecipient* const player = _recipients ? _recipients->GetPlayer() : nullptr;
  if (!player || !_controller) return;
  const glm::vec3 place = player->Owner().Position(), way = place - Owner().Position();
  const float distance = glm::length(way);
  if (distance > _stopDistance)
    _controller->SetPoint(place - way * (_stopDistance * _stopDistance / (distance * distance)));
}

}  // namespace game::enemies
