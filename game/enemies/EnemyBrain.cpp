#include "game/enemies/EnemyBrain.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"

namespace game::enemies {

void AbstractMonoEnemyBrainExecutor::Pause(bool isPause, double deltaTimeAfterPause) {
  _isPause = isPause;
  if (!isPause && deltaTimeAfterPause != 0) AfterPauseAddTime(deltaTimeAfterPause);
}

void AbstractEnemyBrainTrigger::Listen(IEnemyManager& enemy, OnTrigger onTrigger) {
  _enemyManager = &enemy;
  _onTrigger = std::move(onTrigger);
}

bool AbstractEnemyBrainTrigger::IsDoUpdate() {
  const double now = engine::clock::Game();
  if (_isPause || now < _nextUpdate) return false;
  _nextUpdate = now + PauseUpdateSeconds();
  return true;
}

void EnemyBrainExecutorManager::Init(IEnemyManager& enemy) {
  Executors& own = _executors[enemy.GetUid()];
  own.clear();
  if (!enemy.GetObject()) return;
  for (IEnemyBrainExecutor* const executor : enemy.GetObject()->FindAllBelow<IEnemyBrainExecutor>())
    own.emplace_back(executor);
}

void EnemyBrainExecutorManager::Execute(IEnemyManager& enemy, TypeEnemyBrainExecutors type, bool isEnable) {
  const auto known = _executors.find(enemy.GetUid());
  if (known == _executors.end()) return engine::LogError("Нет исполнителей для " + enemy.GetUid());
  for (const auto& executor : known->second)
    if (executor && executor->Type() == type) return executor->Execute(enemy, isEnable);
  const auto shared = std::ranges::find(_externalExecutors, type, &IEnemyBrainExecutor::Type);
  if (shared != _externalExecutors.end()) return (*shared)->Execute(enemy, isEnable);
  engine::LogError("Не найден исполнитель для " + std::string(engine::NameOf(type)));
}

void EnemyBrainExecutorManager::Pause(bool isPause) {
  const double now = engine::clock::Game();
  const double delta = isPause ? 0 : now - _startPauseTime.value_or(now);
  _startPauseTime = isPause ? std::optional(now) : std::nullopt;
  for (const auto& [uid, own] : _executors)
    for (const auto& executor : own)
      if (executor) executor->Pause(isPause, delta);
  for (IEnemyBrainExecutor* const executor : _externalExecutors) executor->Pause(isPause, delta);
}

void EnemyBrainTriggerListener::Listen(IEnemyManager& enemy, Handler onTrigger) {
  _actions[enemy.GetUid()] = std::move(onTrigger);
  std::erase_if(_triggers, [](const auto& trigger) { return !trigger; });
  std::vector<IEnemyBrainTrigger*> triggers = _externalTriggers;
  if (enemy.GetObject())
    for (IEnemyBrainTrigger* const own : enemy.GetObject()->FindAllBelow<IEnemyBrainTrigger>()) {
      _triggers.emplace_back(own);
      triggers.push_back(own);
    }
  for (IEnemyBrainTrigger* const trigger : triggers)
    trigger->Listen(enemy, [this](IEnemyManager& of, TypeEnemyBrainTrigger type) { OnBrainEvent(of, type); });
}

void EnemyBrainTriggerListener::OnBrainEvent(IEnemyManager& enemy, TypeEnemyBrainTrigger type) {
  const auto action = _actions.find(enemy.GetUid());
  if (action == _actions.end())
    return engine::LogError("Никто не подписан на событие " + std::string(engine::NameOf(type)));
  if (action->second) Handler(action->second)(type);  // a copy, since the handler may replace itself
}

void EnemyBrainTriggerListener::Pause(bool isPause) {
  for (const auto& trigger : _triggers)
    if (trigger) trigger->Pause(isPause);
  for (IEnemyBrainTrigger* const trigger : _externalTriggers) trigger->Pause(isPause);
}

}  // namespace game::enemies
