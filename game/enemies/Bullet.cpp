#include "game/enemies/Bullet.hpp"

#include "engine/base/Clock.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::enemies {

COMPONENT(Bullet)

void Bullet::Inject(core::Damage& damage, core::DamageWithPosition& damageWithPosition) {
  _damage = &damage;
  _damageWithPosition = &damageWithPosition;
}

void Bullet::Shoot(float speed, int damage, float maxDistance, const EnemyIndex& parent) {
  static const engine::LayerMask kSolid{"Default", "Island", "DropContainer", "Wall"};
  _speed = speed;
  _currentDamage = damage;
  _parent = parent;
  _start = Owner().Position();
  const auto obstacle = engine::physics::SweepSphere(_radius, {_start, Owner().Forward()}, maxDistance,
                                                     kSolid, engine::physics::Triggers::Ignore);
  _distance = obstacle ? obstacle->distance : maxDistance;
  _inEmptiness = !obstacle;
}

void Bullet::OnLateFrame() {
  if (_isPause || _end) return;
  Owner().SetPosition(Owner().Position() + Owner().Forward() * _speed * engine::clock::Delta());
  if (glm::distance(Owner().Position(), _start) > _distance) End(!_inEmptiness);
}

void Bullet::OnTriggerEnter(engine::Collider& other) {
  if (_end || !_damage || other.Owner().Tag() != "Player") return;
  _damage->Fire(true, _parent.Uid, _currentDamage);
  _damageWithPosition->Fire(_parent.Index(), _currentDamage, Owner().Position());
  End(true);
}

void Bullet::End(bool isHit) {
  _end = true;
  const double seconds = std::max(engine::LengthOf(_hit), 0.1);
  if (isHit) {
    if (_look) _look->SetActive(false);
    if (_splash) _splash->SetActive(true);
    if (auto* const source = Owner().Find<engine::AudioSource>()) source->PlayOnce(_hit);
  } else {
    engine::Tween(*this).Scale(glm::vec3(0), seconds).Ease(engine::Easing::Linear);
  }
  Owner().DestroyAfter(seconds);
}

}  // namespace game::enemies
