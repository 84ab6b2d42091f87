// An enemy that stands still and can be hit: `TargetDummy::SetUp(scene, {0, 0, 3}, 60)` has a health of 60.
#pragma once

#include "engine/scene/Template.hpp"
#include "engine/scene/Tween.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/player/HealthBarManager.hpp"

class TargetDummy : public game::enemies::IEnemyManager {
 public:
  static TargetDummy& SetUp(engine::Container& scene, const glm::vec3& place, float health,
                            const std::string& kind = "Spider") {
    engine::Object& body = engine::Instantiate(scene, *engine::FindTemplate("Fight/Dummy"));
    body.SetPosition(place);
    game::enemies::EnemyModel model;
    model.Index = {kind, 1};
    model.Name = "Enemy." + kind;
    model.MarkerIcon = "spider-alt";
    model.MaxHP = health;
    engine::Owned<TargetDummy> dummy(new TargetDummy(scene));
    dummy->Initialiaze(body, model);
    return static_cast<TargetDummy&>(scene.Get<game::enemies::EnemyFabric>().Add(body, std::move(dummy)));
  }

  explicit TargetDummy(engine::Container& scene) : _bars(scene.Get<game::player::HealthBarManager>()) {}

  std::string GetUid() const override { return GetTruncateUid() + "-1"; }
  std::string GetTruncateUid() const override { return _model.Uid(); }
  const game::enemies::EnemyModel& GetModel() const override { return _model; }
  engine::Object* GetObject() const override { return _body; }
  void Pause() override {}
  void Resume() override {}
  void StartEnemy() override {}
  void Destroy() override {}
  bool IsAlive() const override { return Health > 0; }
  bool IsAggressiveNow() const override { return false; }

  void Initialiaze(engine::Object& body, const game::enemies::EnemyModel& model) override {
    _body = body;
    _model = model;
    Health = model.MaxHP;
    auto* const bar = _bars.Create(body, model.MaxHP);
    if (!bar) return;
    bar->InitEnemy(model.Name, model.MarkerIcon);
    bar->Distance = 8;
  }

  /// The dummy sways at each blow, and falls at the last.
  void DoDamage(float damage) override {
    Health -= damage;
    if (auto* const bar = _bars.GetPanel(*_body)) bar->KeepInView(IsAlive());
    _body->SetAngles({9, 0, 0});
    engine::Tween(*_body).Turn({IsAlive() ? 0 : 86, 0, 0}, 0.4).Ease(engine::Easing::OutBack);
    if (!IsAlive()) _body->SetTag("DropContainer");
  }

  float Health = 0;

 private:
  game::player::HealthBarManager& _bars;
  engine::Ref<engine::Object> _body;
  game::enemies::EnemyModel _model;
};
