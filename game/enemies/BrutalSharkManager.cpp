#include "game/enemies/BrutalSharkManager.hpp"

#include "game/enemies/SharkDoveAttack.hpp"
#include "game/enemies/Voice.hpp"

namespace game::enemies {

void BrutalSharkManager::Initialiaze(engine::Object& body, const EnemyModel& model) {
  _obj = body;
  _id = body.Id();
  _model = model;
  _currentHp = model.MaxHP;
  _brainExecutor.Init(*this);
  _triggerListener.Listen(*this, [this](TypeEnemyBrainTrigger type) { OnBrainEvent(type); });
  _brutalEnemyHealthBars.Create(*this);
}

void BrutalSharkManager::StartEnemy() {
  Execute(Do::NextWayPoint);
  Execute(Do::InitStartPlace);
  Execute(Do::MoveToDamageRecipient);
  Execute(Do::Acceleration, false);
}

/// Ends the shark's attack and switches its body off, so that its triggers report nothing more.
void BrutalSharkManager::Destroy() {
  if (!_obj) return;
  if (_status == StatusBrutalShark::AttackPlayer) SetDangerousToPlayer(50);
  if (_status == StatusBrutalShark::AttackDove) LeaveDove();
  _obj->SetActive(false);
}

void BrutalSharkManager::SetPause(bool pause) {
  _brainExecutor.Pause(pause);
  _triggerListener.Pause(pause);
  _isPause = pause;
}

void BrutalSharkManager::OnBrainEvent(TypeEnemyBrainTrigger type) {
  if (_isPause || !IsAlive()) return;
  if (type == TypeEnemyBrainTrigger::ObjectsNear) return Execute(Do::SwimDown);
  if (_status == StatusBrutalShark::AttackPlayer) return OnHunt(type);
  if (_status == StatusBrutalShark::AttackDove) return OnDoveAttack(type);
  switch (type) {
    case TypeEnemyBrainTrigger::WayPointReached:
      Execute(Do::NextWayPoint);
      return Execute(Do::MoveToDamageRecipient);
    case TypeEnemyBrainTrigger::StartPlayerAttack:
      _status = StatusBrutalShark::AttackPlayer;
      SetDangerousToPlayer(150);
      _isAggressiveNow = true;
      Cry("notice");
      return Execute(Do::Acceleration);
    case TypeEnemyBrainTrigger::StartDoveAttack:
      return StartDoveAttack();
    default:
      return;
  }
}

void BrutalSharkManager::OnHunt(TypeEnemyBrainTrigger type) {
  if (type == TypeEnemyBrainTrigger::StartAnimationAttack) return StartAnimationAttack();
  if (type == TypeEnemyBrainTrigger::StopAnimationAttack) return StopAnimationAttack();
  if (type != TypeEnemyBrainTrigger::StopPlayerAttack) return;
  _status = StatusBrutalShark::Patrol;
  StopAnimationAttack();
  StopPlayerAttack();
}

void BrutalSharkManager::OnDoveAttack(TypeEnemyBrainTrigger type) {
  switch (type) {
    case TypeEnemyBrainTrigger::StopDoveAttack:
      return LeaveDove();
    case TypeEnemyBrainTrigger::GotIntoPositionForDoveAttack:
      return GotIntoPositionForDoveAttack();
    case TypeEnemyBrainTrigger::StartGnawDove:
      Execute(Do::GnawDove);
      return Execute(Do::CameraShake);
    default:
      return;
  }
}

void BrutalSharkManager::Cry(const std::string& what) {
  if (auto* const voice = _obj->Find<Voice>()) voice->Cry(what);
}

/// Sets the player's priority among the shark's targets. The next point of its way has 100.
void BrutalSharkManager::SetDangerousToPlayer(int dangerous) {
  if (auto* const player = _recipients.GetPlayer()) player->Priority = dangerous;
}

void BrutalSharkManager::StartAnimationAttack() {
  Execute(Do::AnimationAttack);
  Execute(Do::AttackDamage);
  Execute(Do::MoveToDamageRecipient, false);
  Execute(Do::Acceleration, false);
}

void BrutalSharkManager::StopAnimationAttack() {
  Execute(Do::MoveToDamageRecipient);
  Execute(Do::AnimationAttack, false);
  Execute(Do::AttackDamage, false);
  Execute(Do::Acceleration);
}

void BrutalSharkManager::StopPlayerAttack() {
  SetDangerousToPlayer(50);
  Execute(Do::EndAttack);
  Execute(Do::NextWayPoint);
  Execute(Do::MoveToDamageRecipient);
  Execute(Do::Acceleration, false);
  _isAggressiveNow = false;
}

void BrutalSharkManager::StartDoveAttack() {
  _status = StatusBrutalShark::AttackDove;
  _hpOnStartDoveAttack = _currentHp;
  _analyticsPoldra.SharkDoveAttack();
  Execute(Do::AttackMusic);
  Execute(Do::GetIntoPositionForDoveAttack);
  Execute(Do::Acceleration);
}

void BrutalSharkManager::GotIntoPositionForDoveAttack() {
  _sharkAttacked.Fire(true);
  _alertsShow.Fire("SharkAttack");
  Execute(Do::GetIntoPositionForDoveAttack, false);
  Execute(Do::Acceleration, false);
  Execute(Do::MoveToDamageRecipient, false);
  Execute(Do::JumpAttack);
  Cry("attack");
  _isAggressiveNow = true;
}

void BrutalSharkManager::StopDoveAttack() {
  _analyticsPoldra.SharkAwayOfDove();
  _sharkAttacked.Fire(false);
  for (const Do what : {Do::AttackMusic, Do::GetIntoPositionForDoveAttack, Do::Acceleration, Do::JumpAttack,
                        Do::GnawDove, Do::CameraShake})
    Execute(what, false);
  _isAggressiveNow = false;
}

void BrutalSharkManager::LeaveDove() {
  _status = StatusBrutalShark::Patrol;
  if (_obj->Find<BrutalSharkAttackDove>()->HasEaten) {
    _analyticsPoldra.SharkDestructPieceOfDove();
    _statisticsAdd.Fire("dove.bitten", 1);
    _alertsShow.Fire("SharkDestroy");
  } else {
    _alertsHide.Fire(core::AlertTypes::SecondEnemy);
  }
  StopDoveAttack();
  Execute(Do::MoveToDamageRecipient);
}

void BrutalSharkManager::DoDamage(float damage) {
  constexpr float kEnough = 0.8f;  // the shark leaves below this part of the health with which it came
  if (!IsAlive()) return;
  _currentHp -= damage;
  if (_currentHp <= 0) return OnDie();
  if (damage > 0) {
    Execute(Do::GetHit);
    _brutalEnemyHealthBars.Show(*this, true);
  }
  if (_status == StatusBrutalShark::AttackDove && _currentHp < kEnough * _hpOnStartDoveAttack) LeaveDove();
}

void BrutalSharkManager::OnDie() {
  const StatusBrutalShark before = std::exchange(_status, StatusBrutalShark::Die);
  _brutalEnemyHealthBars.Show(*this, false);
  _analyticsPoldra.SharkKilled();
  StopAnimationAttack();
  StopPlayerAttack();
  if (before == StatusBrutalShark::AttackDove) StopDoveAttack();
  Execute(Do::MoveToDamageRecipient, false);
  Execute(Do::Die);
  Cry("death");
  _addExpirience.Fire(core::ExpType::Enemy);
  _enemyDestroy.Fire(*this, false);
  _statisticsAdd.Fire("kill." + _model.Index.Uid, 1);
}

}  // namespace game::enemies
