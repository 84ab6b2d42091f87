// The life of a creature that a brain drives: hits take it away, and the body becomes something to loot.
#pragma once

#include "game/enemies/Roles.hpp"
#include "game/player/DamageView.hpp"

namespace game::player {
class UIHealthBarPanel;
}

namespace game::enemies {

class Mortal : public player::DamageView, public IMortal {
 public:
  void Initialize(IMortalAnimation& animation, float health, float healthBarDistance) override;
  bool Damage(float damage) override;
  float GetHealthInPercentFromMax() const override { return _health / _maxHealth * 100; }
  void Destroy() override { OnRemove(); }

 private:
  player::UIHealthBarPanel* HealthBar() const;
  void Die();

  engine::Ref<IMortalAnimation> _animator;
  float _health = 1000, _maxHealth = 1000;
  float _timeForDying = 1;  // seconds until there is something to take
  bool _isStaunch = false;  // hits don't stop it
  FIELDS_AFTER(DamageView, Mortal, _timeForDying, _isStaunch)
};

}  // namespace game::enemies
