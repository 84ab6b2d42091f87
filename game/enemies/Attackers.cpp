#include "game/enemies/Attackers.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "game/enemies/Bullet.hpp"

namespace game::enemies {

COMPONENT(MeleeAttacker)
COMPONENT(RangeAttacker)

void AttackerBase::Initialize(IAlive& alive, IAttackAnimation& animation, const EnemyModel& model,
                              float reaction) {
  _alive = alive;
  _animation = animation;
  _model = model;
  _reaction = reaction;
}

void AttackerBase::OnEnabled() {
  _checking = engine::Repeat(*this, _reaction, _timeCheck, [this] { Check(); });
}

void AttackerBase::CoolDownRefresh() { _coolDownTime = engine::clock::Game() + 1; }

int AttackerBase::RollDamage() const {
  return engine::Chance().Int(static_cast<int>(_model.MinDamage), static_cast<int>(_model.MaxDamage) + 1);
}

void AttackerBase::Check() {
  if (!_alive || _isPause || !_alive->IsAlive()) return;
  if (_coolDown > 0) --_coolDown;
  if (_inAttack || _coolDown > 0 || engine::clock::Game() < _coolDownTime) return;
  if (const AbstractDamageRecipient* const target = FindTarget()) Begin(*target);
}

AbstractDamageRecipient* AttackerBase::FindTarget() const {
  if (!_recipients) return nullptr;
  const auto isInRange = [this](glm::vec3 way) {
    way.y -= std::clamp(way.y - 1, 0.f, 0.4f);  // the reach is a little longer upwards
    return glm::length(way) <= RangeOf(_model);
  };
  for (const auto& target : _recipients->GetTargets())
    if (isInRange(target->Owner().Position() - Owner().Position()) &&
        !dynamic_cast<const NoAttackRecipient*>(target.Get()))
      return IsFree(*target) ? target.Get() : nullptr;
  return nullptr;
}

/// Whether nothing solid stands between the attacker and the target. The higher the target, the higher the
/// blow, so somebody on a table can be struck.
bool AttackerBase::IsFree(const AbstractDamageRecipient& target) const {
  static const engine::LayerMask kSolid{"Default", "Island",  "Foundation",
                                        "Wall",    "Station", "HighStructure"};
  constexpr float kChest = 0.7f, kRaised = 1.7f;
  const glm::vec3 &here = Owner().Position(), &there = target.Owner().Position();
  const glm::vec3 from(here.x, here.y + std::clamp(there.y - here.y, kChest, kRaised), here.z);
  const glm::vec3 way = there - from;
  const auto hit =
      engine::physics::Raycast({from, way}, glm::length(way), kSolid, engine::physics::Triggers::Ignore);
  return !hit || &hit->HitObject() == &target.Owner();
}

void AttackerBase::Begin(const AbstractDamageRecipient& target) {
  _inAttack = true;
  // The random factor keeps enemies who came together from striking together.
  _coolDown = (1 / _model.AttackSpeed - _attackDelay) / _timeCheck * engine::Chance().Float(0.8f, 1.2f);
  glm::vec3 place = target.Owner().Position();
  place.y = Owner().Position().y;
  engine::Tween(*this).LookAt(place, 0.15);
  _animation->Attack();
  engine::Later(*this, _attackDelay, [this] { Strike(); });
}

void AttackerBase::Strike() {
  _inAttack = false;
  if (!_alive || !_alive->IsAlive() || _isPause) return;
  AbstractDamageRecipient* const target = FindTarget();
  if (!target) return;
  if (auto* const source = _sound ? Owner().Find<engine::AudioSource>() : nullptr) source->PlayOnce(_sound);
  DoAttack(*target);
}

void MeleeAttacker::DoAttack(AbstractDamageRecipient& target) {
  target.DoDamage(RollDamage(), _model.Uid(), Owner().Position());
}

void RangeAttacker::Inject(DamageRecipientsLocatorManager& recipients, engine::Container& container) {
  AttackerBase::Inject(recipients);
  _diContainer = &container;
}

void RangeAttacker::SetPause(bool pause) {
  AttackerBase::SetPause(pause);
  std::erase_if(_bullets, [](const auto& bullet) { return !bullet; });
  for (const auto& bullet : _bullets) bullet->SetPause(pause);
}

void RangeAttacker::DoAttack(AbstractDamageRecipient& target) {
  if (!_firePoint) engine::LogError("[RangeAttacker] " + Owner().Name() + " has no place to shoot from");
  engine::Object* const prefab = _bulletPrefab.Get();
  if (!prefab || !_diContainer) return;
  const glm::vec3 from = (_firePoint ? *_firePoint : Owner()).Position();
  engine::Object& shot = engine::Instantiate(*_diContainer, *prefab, Owner().Parent()->Parent());
  shot.SetPosition(from);
  shot.LookAt(target.Owner().Position());
  Bullet& bullet = *engine::Ref(shot.Find<Bullet>());
  bullet.Shoot(_model.BulletSpeed, RollDamage(), _bulletDistance, _model.Index);
  _bullets.emplace_back(bullet);
}

}  // namespace game::enemies
