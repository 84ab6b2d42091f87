#include "game/enemies/SharkBite.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/Clock.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/world/Waypoints.hpp"

namespace game::enemies {

COMPONENT(BrutalSharkAnimationAttack)
COMPONENT(EnemyAttackDamageExecutor)
COMPONENT(BrutalSharkGetHitExecutor)

void SharkBiteExecutor::Execute(IEnemyManager& enemy, bool isEnable) {
  _isEnable = isEnable;
  _model = enemy.GetModel();
}

void SharkBiteExecutor::OnFrame() {
  const double now = engine::clock::Game();
  if (!_isEnable || _isPause || now < _nextBite) return;
  _nextBite = now + 1 / _model.AttackSpeed;
  Bite(_model);
}

void BrutalSharkAnimationAttack::Bite(const EnemyModel&) {
  constexpr float kSteepest = 0.25f;  // the shark bites along the surface, not straight up from the deep
  if (const AbstractDamageRecipient* const target = _recipients->GetMorePriority(Owner())) {
    glm::vec3 way = target->Owner().Position() + glm::vec3(0, 0.5f, 0) - Owner().Position();
    way.y = std::min(way.y, kSteepest * glm::length(glm::vec2(way.x, way.z)));
    Owner().LookAt(Owner().Position() + way);
  }
  if (auto* const animator = Owner().Find<engine::Animator>()) animator->SetTrigger("Bite");
}

void EnemyAttackDamageExecutor::Inject(DamageRecipientsLocatorManager& recipients,
                                       core::AudioPlayer& audioPlayer) {
  SharkBiteExecutor::Inject(recipients);
  _audioPlayer = &audioPlayer;
}

void EnemyAttackDamageExecutor::Bite(const EnemyModel& model) {
  PlayerDamageRecipient* const player = _recipients->GetPlayer();
  if (!player) return;
  const double damage = engine::Round(engine::Chance().Float(model.MinDamage, model.MaxDamage + 1));
  player->DoDamage(static_cast<int>(damage), model.Index.Uid, Owner().Position());
  _audioPlayer->Play(core::SoundType::SharkHit);
}

void BrutalSharkGetHitExecutor::Execute(IEnemyManager&, bool) {
  if (auto* const animator = Owner().Find<engine::Animator>()) animator->SetTrigger("GetHit");
  auto& ring = *Owner().Find<world::Waypoints>();
  ring.SetSizeArea(ring.GetRadius() + _retreat);
  _audioPlayer->Play(core::SoundType::SharkGetDamage);
}

}  // namespace game::enemies
