#include "game/enemies/BaseDamageableView.hpp"

#include "engine/base/Clock.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/World.hpp"
#include "game/core/GameTimer.hpp"
#include "game/player/UIGameWorldRaycast.hpp"

namespace game::enemies {

void BaseDamageableView::CreateEnemyMarker(bool pulse) {
  if (_markerForEnemy || !_scene || !_model) return;
  _markerForEnemy =
      std::make_shared<hud::Marker>(hud::Marker{.Uid = _model->Uid() + std::to_string(Owner().Id()),
                                                .Icon = _model->MarkerIcon,
                                                .Position = Owner().Position(),
                                                .DrawDistance = 0.1f,
                                                .Scale = 0.66f,
                                                .IconColor = engine::Color::FromBytes(212, 24, 24),
                                                .OnClick = [view = engine::Ref(*this)] {
                                                  auto* const caster =
                                                      engine::World::Find<player::UIGameWorldRaycast>();
                                                  if (caster && view) caster->AttackEnemy(*view);
                                                }});
  if (pulse) _markerForEnemy->Pulses = [] { return true; };
  _scene->Get<hud::ListenMarker>().Fire(_markerForEnemy);
}

void BaseDamageableView::DestroyEnemyMarker() {
  if (const auto marker = std::exchange(_markerForEnemy, nullptr))
    _scene->Get<hud::UnlistenMarker>().Fire(marker);
}

void BaseDamageableView::RestoreHP(float timeForRestoreToFull, std::function<void(bool)> restore) {
  _startTimeRestoreHP = engine::clock::Game();
  _timeForRestoreHP = _startTimeRestoreHP + timeForRestoreToFull;
  _restoreHP = std::move(restore);
}

void BaseDamageableView::StartDieAnimation(const std::string& uid, float delay,
                                           std::function<void()> endAnimation) {
  if (auto* const animator = Owner().Find<engine::Animator>()) animator->SetTrigger(uid);
  if (!endAnimation) return;
  _idDie = _scene->Get<core::GameTimer>().StartWithoutSave(delay, true, false);
  _dieAnimation = std::move(endAnimation);
}

void BaseDamageableView::OnStarted() {
  auto& ended = _scene->Get<core::EndGameTimer>();
  ended.Leave(this, &BaseDamageableView::OnEndTimer);
  ended.Listen(this, &BaseDamageableView::OnEndTimer);
}

void BaseDamageableView::OnLateFrame() {
  const double now = engine::clock::Game();
  if (_timeForRestoreHP == 0 || now - _startTimeRestoreHP < 1) return;
  _startTimeRestoreHP = now;
  const bool isEnd = now >= _timeForRestoreHP;
  if (isEnd) _timeForRestoreHP = 0;
  _restoreHP(isEnd);
}

void BaseDamageableView::OnEndTimer(int id) {
  if (IsRunning() && id == _idDie && _dieAnimation) std::exchange(_dieAnimation, nullptr)();
}

}  // namespace game::enemies
