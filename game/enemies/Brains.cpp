#include "game/enemies/Brains.hpp"

#include "engine/base/Type.hpp"
#include "game/enemies/Navigators.hpp"
#include "game/enemies/Prowl.hpp"

namespace game::enemies {
namespace {

constexpr float kReaction = 1;  // seconds from the alarm until an enemy can strike, and a crab sets out

template <class Part>
Part& Need(const engine::Object& body) {
  if (Part* const part = body.Find<Part>()) return *part;
  throw engine::AbsentError(body.Name() + " has no " + engine::ReadableName(typeid(Part)));
}

}  // namespace

Brain::Brain(engine::Object& body, const EnemyModel& model)
    : _body(body),
      _animator(body),
      _mortal(Need<IMortal>(body)),
      _mover(Need<IMover>(body)),
      _attacker(Need<IAttacker>(body)) {
  _mortal->Initialize(_animator, model.MaxHP, model.PlayerDetectionRadius);
  _mover->Initialize(*this, model.MovementSpeed);
  _attacker->Initialize(*this, _animator, model, kReaction);
  _attacker->SetEnable(false);
}

void Brain::SetPause(bool pause) {
  _isPause = pause;
  _mover->SetPause(pause);
  _animator.SetPause(pause);
  _attacker->SetPause(pause);
}

bool Brain::Damage(float damage) {
  if (!_isAlive || !_mortal->Damage(damage)) return false;
  _isAlive = false;
  _mover->Stop();
  EndAi();
  return true;
}

void Brain::EndAi() { _attacker->SetEnable(false); }

SpiderBrain::SpiderBrain(engine::Object& body, const EnemyModel& model) : Brain(body, model) {
  if (auto* const walker = body.Find<WalkerRandom>())
    walker->Initialize(*this, model.WalkRadius, model.WalkInterval);
  for (ILocator* const locator : body.FindAllBelow<ILocator>()) {
    locator->InitializeLocator(*this, model.PlayerDetectionRadius);
    _locators.emplace_back(locator);
  }
}

void SpiderBrain::SetPause(bool pause) {
  Brain::SetPause(pause);
  if (_hasEnded) return;
  for (const auto& locator : _locators) locator->SetPause(pause);
}

void SpiderBrain::SetPoint(const glm::vec3& point) {
  if (!_locate) Brain::SetPoint(point);  // a hunting enemy ignores where `WalkerRandom` sends it
}

void SpiderBrain::SetLocateTarget(const glm::vec3& point) {
  const auto* const prowl = _attacker->IsCooling() ? _body->Find<Prowl>() : nullptr;
  _mover->SetPoint(prowl ? prowl->Around(point) : point);
}

void SpiderBrain::SetLocate(bool locate) {
  if (std::exchange(_locate, locate) == locate) return;
  _attacker->SetEnable(locate);
  _animator.SetAlarm(locate);
}

bool SpiderBrain::Damage(float damage) {
  constexpr float kAngrySight = 50;
  if (Brain::Damage(damage)) return true;
  for (const auto& locator : _locators) locator->InitializeLocator(*this, kAngrySight);
  return false;
}

void SpiderBrain::EndAi() {
  _hasEnded = true;
  SetLocate(false);
  for (const auto& locator : _locators) locator->SetPause(true);
  if (auto* const walker = _body->Find<WalkerRandom>()) walker->SetEnabled(false);
  Brain::EndAi();
}

SpittingSpiderBrain::SpittingSpiderBrain(engine::Object& body, const EnemyModel& model)
    : SpiderBrain(body, model), _range(model.RangeSpitting) {}

void SpittingSpiderBrain::SetLocateTarget(const glm::vec3& point) {
  _isInRange = glm::distance(point, _body->Position()) < _range;
  SpiderBrain::SetLocateTarget(point);
}

BotBrain::BotBrain(engine::Object& body, const EnemyModel& model)
    : SpiderBrain(body, model), _isActive(model.ActionType == EnemyActionType::Active) {
  SetBotAsActive(_isActive);
  if (model.ActionType != EnemyActionType::Passive) return;
  _coward = body.Find<ICoward>();
  if (_coward) _coward->Enable(_animator, *_mover, model);
}

void BotBrain::SetBotAsActive(bool active) {
  for (IBotLocator* const locator : _body->FindAllBelow<IBotLocator>()) locator->SetBotAsActive(active);
}

bool BotBrain::Damage(float damage) {
  if (Brain::Damage(damage)) {
    if (_coward) _coward->Die();
    return true;
  }
  const float health = _mortal->GetHealthInPercentFromMax();
  if (_coward && health >= 5 && health <= 30 && _coward->Fear())
    EndAi();
  else
    _attacker->CoolDownRefresh();
  return false;
}

CrabBrain::CrabBrain(engine::Object& body, const EnemyModel& model)
    : Brain(body, model), _walker(Need<WalkerRandom>(body)), _persecutor(Need<Persecutor>(body)) {
  _walker->Initialize(*this, model.WalkRadius, model.WalkInterval);
  _persecutor->Initialize(*this, kReaction);
}

bool CrabBrain::Damage(float damage) {
  if (!_isHunting) {
    _isHunting = true;
    _walker->SetEnabled(false);
    SetPoint(_body->Position());  // the crab stops where it is
    _persecutor->SetEnabled(true);
    _attacker->SetEnable(true);
    _animator.SetAlarm(true);
  }
  return Brain::Damage(damage);
}

void CrabBrain::EndAi() {
  _isHunting = false;
  _walker->SetEnabled(false);
  _persecutor->SetEnabled(false);
  Brain::EndAi();
}

}  // namespace game::enemies
