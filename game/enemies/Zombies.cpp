#include "game/enemies/Zombies.hpp"

namespace game::enemies {

/// Slows the enemy down for the last metres to its prey.
void ZombieBrain::SetLocateTarget(const glm::vec3& point) {
  _speedFactor = glm::clamp(glm::distance(point, _body->Position()) / 12, 0.3f, 0.7f);
  SpiderBrain::SetLocateTarget(point);
}

BoarderBrain::BoarderBrain(engine::Object& body, const EnemyModel& model)
    : ZombieBrain(body, model), _boarder(*engine::Ref(body.Find<Boarder>())) {
  _boarder->Initialize(*_attacker, model.MovementSpeed);
}

void BoarderBrain::SetPause(bool pause) {
  ZombieBrain::SetPause(pause);
  _boarder->SetPause(pause);
}

void BoarderBrain::EndAi() {
  ZombieBrain::EndAi();
  _boarder->Drift();
}

DrownedManager::DrownedManager() {
  engine::Bound<core::DamageWithPosition>().Listen(this, &DrownedManager::OnDamage);
}

/// Reports the first blow of this enemy, whose position tells it from others of its kind.
void DrownedManager::OnDamage(std::string who, int, glm::vec3 from) {
  const bool isIts = _obj && who == _model.Uid() && from == _obj->Position();
  if (isIts && !std::exchange(_hasStruck, true)) _analytics.Event("fight.attack");
}

void DrownedManager::DoDamage(float damage) {
  if (!std::exchange(_isHurt, true)) _analytics.Event("fight.counterattack");
  const bool wasAlive = IsAlive();
  EnemyManager::DoDamage(damage);
  if (wasAlive && !IsAlive()) TellEnd();
}

void DrownedManager::TellEnd() { _analytics.Event("fight.end", {{"result", "win"}}); }

void BoarderManager::TellEnd() {
  DrownedManager::TellEnd();
  const Boarder& boarder = *engine::Ref(_obj->Find<Boarder>());
  if (!boarder.Breaks()) return;
  engine::EventValues broken;
  for (const std::string& uid : boarder.DestroyedBuildings()) broken.emplace_back(uid, 1);
  _analytics.Event("fight.damage", broken);
}

}  // namespace game::enemies
