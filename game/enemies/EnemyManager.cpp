#include "game/enemies/EnemyManager.hpp"

#include "engine/physics/RigidBody.hpp"
#include "engine/scene/Layers.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::enemies {

EnemyManager::EnemyManager() {
  engine::Bound<construction::ConstructionDestroy>().Listen(this, &EnemyManager::OnConstructionDestroy);
}

engine::Owned<Brain> EnemyManager::MakeBrain() {
  const std::string& uid = _model.Index.Uid;
  if (uid == "SpittingSpider") return engine::Owned<Brain>(new SpittingSpiderBrain(*_obj, _model));
  if (uid == "Bot") return engine::Owned<Brain>(new BotBrain(*_obj, _model));
  return engine::Owned<Brain>(new SpiderBrain(*_obj, _model));
}

void EnemyManager::Initialiaze(engine::Object& body, const EnemyModel& model) {
  _obj = body;
  _id = body.Id();
  _model = model;
  if (_model.ActionType == EnemyActionType::Deferred) _model.ActionType = EnemyActionType::Active;
  _healthBars.Create(*this);
  _brain = MakeBrain();
  _enemyMarker = body.Find<IEnemyMarker>();
  if (_enemyMarker)
    _enemyMarker->Initialize(_model.Uid(), _model.MarkerIcon, [this] { return IsAggressiveNow(); });
}

void EnemyManager::StartEnemy() {
  _analytics.Event("fight.start");
  TellStart();
}

void EnemyManager::DoDamage(float damage) {
  if (!_brain->Damage(damage)) return;
  MakeDropContainer();
  _addExpirience.Fire(_model.Index.Uid == "Bot" ? core::ExpType::Bot : core::ExpType::Enemy);
  Destroy();
  CountKill();
}

void EnemyManager::MakeDropContainer() {
  auto* const loot = _obj->Find<world::DropContainerComponent>();
  if (loot) loot->SetEnabled(true);
  _obj->SetLayer(engine::LayerNumber(loot ? "DropContainer" : "Default"));
  if (auto* const character = _obj->Find<engine::CharacterController>()) character->SetEnabled(false);
  _enemyDestroy.Fire(*this, false);
}

void EnemyManager::Destroy() {
  if (_enemyMarker) _enemyMarker->DestroyMarker();
}

}  // namespace game::enemies
