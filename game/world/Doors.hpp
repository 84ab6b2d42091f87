// Doors. Those with a `DoorController` swing open before the player and enemies, and shut behind them. The
// object of such a door is its hinge: the door stands along its z axis, and one goes through along x. A door
// opens to the player only inside a second, wider trigger, which is on a parent with a `TriggerPlayerDetect`.
//   {"name": "Doorway", "BoxCollider": {"Trigger": true, "Center": [0, 1, 0], "Size": [4, 2, 2]},
//    "TriggerPlayerDetect": {}, "children": [
//      {"name": "Door", "layer": "Wall", "position": [0, 0, -0.5], "DoorController": {}, "BoxCollider": [
//        {"Center": [0, 1, 0.5], "Size": [0.06, 1.9, 0.96]},
//        {"Center": [0, 1, 0.5], "Size": [3, 2, 1.2], "Trigger": true}]}]}
#pragma once

#include "engine/physics/Collider.hpp"
#include "engine/scene/Object.hpp"
#include "game/core/Caster.hpp"
#include "game/world/InteractionObjectComponent.hpp"

namespace game::world {

class DoorController : public engine::Component, public core::IPlayerDetect {
 public:
  void PlayerDetect(bool isInside) override { _isPlayerStay = isInside; }
  /// Converts `place` from the space of the shut door to the world's, however far the door is open.
  glm::vec3 Beside(const glm::vec3& place) const {
    return Owner().ToWorld(glm::inverse(Owner().LocalRotation()) * _defaultRotate * place);
  }

 private:
  void OnCreated() override { _defaultRotate = Owner().LocalRotation(); }
  void OnFrame() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerLeave(engine::Collider& other) override;
  void OnContactBegin(const engine::Contact& contact) override;
  void OnContactEnd(const engine::Contact& contact) override;
  void Open();
  void Close();

  float _openAngle = 95;   // degrees
  float _step = 3;         // degrees in each sixtieth of a second while the door opens
  float _closeSpeed = 90;  // degrees a second
  glm::quat _defaultRotate{1, 0, 0, 0};
  bool _collide = false;  // nothing was in the way when somebody came
  bool _isPlayerStay = false;
  std::vector<engine::Ref<engine::Collider>> _bodies;  // who is at the door, which opens away from the first
  bool _isCollision = false;                           // something solid is in the door's way
  bool _isOpen = false;
  FIELDS(DoorController, _openAngle, _step, _closeSpeed)
};

/// The door of a bunker, by the bunker's uid: "LakeBunker" on the island, "LakeBunkerEnter" and
/// "LakeBunkerExit" inside.
class DoorBunkerOpener : public engine::Component {
 public:
  std::string Uid;

  /// Swings the door open within `_time`, then shuts it at once.
  virtual void Open();

 private:
  glm::vec3 _endAngle{0, 0, 35};
  float _time = 2.5f;  // seconds
  FIELDS(DoorBunkerOpener, Uid, _endAngle, _time)
  OPERATIONS(DoorBunkerOpener, Open)
};

/// Leads a player who walks into this trigger out of a bunker. Does nothing while `_sleepsBeside` is active,
/// a thing that has to be used first.
class ExitBunkerTrigger : public engine::Component {
 public:
  void Listen(std::function<void()> onTrigger) { _onTrigger = std::move(onTrigger); }
  /// Uses `_sleepsBeside` in place of the door. False when `_sleepsBeside` isn't active.
  bool UseWhatWaits() const {
    if (!IsAsleep()) return false;
    _sleepsBeside->Owner().Find<player::InteractionClickCatcher>()->Ineract(true);
    return true;
  }

 private:
  bool IsAsleep() const { return _sleepsBeside && _sleepsBeside->Owner().IsActive(); }
  void OnTriggerEnter(engine::Collider& other) override {
    if (_onTrigger && !IsAsleep() && other.Owner().Tag() == "Player") _onTrigger();
  }

  std::function<void()> _onTrigger;
  engine::Ref<InteractionObjectComponent> _sleepsBeside;
  FIELDS(ExitBunkerTrigger, _sleepsBeside)
};

}  // namespace game::world
