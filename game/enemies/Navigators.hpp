// Navigators choose where an enemy goes: to a random place, to loot, or after the player.
#pragma once

#include "engine/scene/Tween.hpp"
#include "game/enemies/DamageRecipientsLocatorManager.hpp"

namespace game::enemies {

/// Sends the enemy to another place around it again and again.
class WalkerRandom : public engine::Component {
 public:
  void Initialize(INavigatorController& controller, float maxDistance, float interval);

 protected:
  virtual glm::vec3 Choose() const;  // where to go next

 private:
  void OnEnabled() override;
  void OnDisabled() override { _walking.Stop(); }

  float _minDistance = 2;
  FIELDS(WalkerRandom, _minDistance)

  float _maxDistance = 10, _timeInterval = 10;  // metres, seconds
  engine::Ref<INavigatorController> _controller;
  engine::RunningTween _walking;
};

/// Sends the enemy to loot around it, or to random places when there is none or the enemy is there already.
class Scavenger : public WalkerRandom {
  glm::vec3 Choose() const override;

  float _smell = 25;  // metres
  FIELDS_AFTER(WalkerRandom, Scavenger, _smell)
};

/// Leads an enemy after the player, however far away he is.
class Persecutor : public engine::Component {
 public:
  void Inject(DamageRecipientsLocatorManager& recipients) { _recipients = &recipients; }
  /// `reaction`: seconds until the enemy sets out.
  void Initialize(INavigatorController& controller, float reaction);

 private:
  void OnEnabled() override;
  void OnDisabled() override { _following.Stop(); }
  void Follow();

  float _timeInterval = 0.5f, _stopDistance = 0.5f;
  FIELDS(Persecutor, _timeInterval, _stopDistance)

  DamageRecipientsLocatorManager* _recipients = nullptr;
  engine::Ref<INavigatorController> _controller;
  engine::RunningTween _following;
  float _reaction = 0;
};

}  // namespace game::enemies
