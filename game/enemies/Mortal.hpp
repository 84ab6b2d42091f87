// The health of an enemy with a `Brain`. Once it has run out, the body can be looted.
#pragma once

#include "game/enemies/EnemyInterfaces.hpp"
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
  float _timeForDying = 1;  // seconds from death until the mark over the loot shows
  bool _isStaunch = false;  // the enemy flinches at hits, but goes on
  FIELDS_AFTER(DamageView, Mortal, _timeForDying, _isStaunch)
};

}  // namespace game::enemies
