#include "game/enemies/Pounce.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "engine/navigation/NavMesh.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/enemies/Mover.hpp"
#include "game/enemies/Voice.hpp"

namespace game::enemies {

COMPONENT(Pounce)

void Pounce::Inject(DamageRecipientsLocatorManager& recipients, EnemyFabric& enemies,
                    player::CameraShaker* cameraShaker) {
  _recipients = &recipients;
  _enemies = &enemies;
  _cameraShaker = cameraShaker;
}

void Pounce::OnFrame() {
  const auto* const animator = Owner().Find<engine::Animator>();
  if (!_enemies || !animator || animator->Speed() == 0) return;
  _time += engine::clock::Delta();
  if (_stage == Stage::Flying) return Fly();
  const IEnemyManager* const self = _enemies->GetManager(Owner());
  if (!self || !self->IsAlive()) return SetEnabled(false);
  if (_stage == Stage::Crouching && _time >= _crouchTime) {
    _stage = Stage::Flying;
    _time = 0;
    Owner().Find<Mover>()->SetEnabled(false);
  }
  if (_stage == Stage::Waiting && _time >= _rest && self->IsAggressiveNow() &&
      animator->State().Tag != "Busy")
    if (const auto target = Target()) Crouch(*target);
}

std::optional<glm::vec3> Pounce::Target() const {
  const auto& ground = engine::NavMesh::Current();
  const PlayerDamageRecipient* const player = _recipients->GetPlayer();
  if (!ground || !player) return std::nullopt;
  const glm::vec3 here = Owner().Position();
  const float distance = glm::distance(player->Owner().Position(), here);
  if (distance < _nearest || distance > _farthest) return std::nullopt;
  const auto there = ground->Nearest(player->Owner().Position(), 1.5f);
  return there && ground->IsStraight(here, *there) ? there : std::nullopt;
}

void Pounce::Crouch(const glm::vec3& target) {
  _stage = Stage::Crouching;
  _time = 0;
  _from = Owner().Position();
  _to = target;
  Owner().LookAt({target.x, _from.y, target.z});
  Owner().Find<engine::Animator>()->SetTrigger("Pounce");
  Owner().Find<IAttacker>()->CoolDownRefresh();
  if (auto* const voice = Owner().Find<Voice>()) voice->Cry("attack");
}

void Pounce::Fly() {
  const float part = std::min(_time / _flight, 1.f);
  const glm::vec3 up(0, 4 * _height * part * (1 - part), 0);
  Owner().SetPosition(glm::mix(_from, _to, part) + up);
  if (part == 1) Land();
}

void Pounce::Land() {
  _stage = Stage::Waiting;
  _time = 0;
  if (_cameraShaker) _cameraShaker->Blow();
  const IEnemyManager* const self = _enemies->GetManager(Owner());
  if (!self || !self->IsAlive()) return;
  Owner().Find<Mover>()->SetEnabled(true);
  Owner().Find<IAttacker>()->CoolDownRefresh();
  PlayerDamageRecipient* const player = _recipients->GetPlayer();
  if (!player || glm::distance(player->Owner().Position(), _to) > _reach) return;
  const EnemyModel& model = self->GetModel();
  const float damage = engine::Chance().Float(model.MinDamage, model.MaxDamage);
  player->DoDamage(static_cast<int>(damage), model.Uid(), _to);
}

}  // namespace game::enemies
