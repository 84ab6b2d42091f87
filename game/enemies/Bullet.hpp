// A shot at the player. It flies straight on, and slowly enough to step aside.
#pragma once

#include "engine/audio/Audio.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/enemies/EnemyInterfaces.hpp"

namespace game::enemies {

class Bullet : public engine::Component, public IPause {
 public:
  void Inject(core::Damage& damage, core::DamageWithPosition& damageWithPosition);

  void Shoot(float speed, int damage, float maxDistance, const EnemyIndex& parent);
  void SetPause(bool pause) override { _isPause = pause; }

 private:
  void OnLateFrame() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void End(bool isHit);

  engine::ClipRef _hit;
  engine::Ref<engine::Object> _splash, _look;  // `_look` is hidden at a hit
  float _radius = 0.12f;
  FIELDS(Bullet, _hit, _splash, _look, _radius)

  core::Damage* _damage = nullptr;
  core::DamageWithPosition* _damageWithPosition = nullptr;
  EnemyIndex _parent;
  glm::vec3 _start{0};
  float _speed = 1, _distance = 0;
  int _currentDamage = 0;
  bool _inEmptiness = true;  // no obstacle lies in the bullet's way
  bool _isPause = false, _end = false;
};

}  // namespace game::enemies
