#include "game/enemies/Mortal.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/player/HealthBarManager.hpp"

namespace game::enemies {

COMPONENT(Mortal)

player::UIHealthBarPanel* Mortal::HealthBar() const {
  return _scene ? _scene->Get<player::HealthBarManager>().GetPanel(Owner()) : nullptr;
}

void Mortal::Initialize(IMortalAnimation& animation, float health, float healthBarDistance) {
  _animator = animation;
  _health = _maxHealth = health;
  if (auto* const bar = HealthBar()) bar->Distance = healthBarDistance;
}

bool Mortal::Damage(float damage) {
  if (!IsEnabled() || _health <= 0) return false;  // the dead can't die again
  _health -= damage;
  const bool isDead = _health <= 0;
  auto* const bar = HealthBar();
  if (bar) bar->KeepInView(!isDead);
  if (bar && isDead) bar->Show(false);
  isDead ? Die() : _isStaunch ? _animator->Flinch() : _animator->GetHit();
  return isDead;
}

void Mortal::Die() {
  _animator->Die();
  engine::Later(*this, _timeForDying, [this] {
    CreateMarkerForPickUp();
    Owner().SetTag("DropContainer");
  });
}

}  // namespace game::enemies
