#include "game/player/DeathController.hpp"

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Animator.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Lessons.hpp"

namespace game::player {

DeathController::DeathController() { engine::Bound<core::Die>().Listen(this, &DeathController::OnDie); }

void DeathController::OnDie(std::string kind) {
  save::PlayerJson* const player = _saveGame.GetPlayer();
  if (!player || player->IsDie) return;  // a hit on a player who is dead already
  if (_movement.IsOnIsland()) _analytics.OnIslandDie();
  Keep(*player, kind);
  _replace.Reset.Fire();
  core::Lessons::IsLoaded = false;
  DeathAnimation();
}

void DeathController::Keep(save::PlayerJson& player, const std::string& kind) {
  player.RespawnType = save::RespawnType::None;
  player.IsDie = true;
  player.Death = kind;
  _drops.OnPlayerDeath(_movement.GetPosition());
  _effects.ClearAll();
  _characteristics.Save();
  _saveGame.Save(true, "onDie");
  _windows.CloseAllWindows();
  _statisticsInc.Fire("player.death");
  _statisticsSet.Fire("player.liveTime", _worldTime.LiveTime());
  _statistics.SaveLocal();
  _statistics.SaveGlobal();
  _items.ScoreQuantity();
}

void DeathController::DeathAnimation() {
  _shading->ShowShading([this] { OnKill(); }, false);
  if (!_body) return;
  const glm::vec3 ahead = _body->CameraForward();
  _lookAt.Fire(_body->CameraPosition() + glm::vec3(ahead.x, 0, ahead.z), 0.1f);
  engine::Later(*_body, 0.05, [this] { EnableDeathAnimation(); }).RealTime();
}

void DeathController::EnableDeathAnimation() {
  engine::Camera* const eyes = engine::Camera::Main();
  auto* const animator = eyes ? eyes->Owner().Find<engine::Animator>() : nullptr;
  if (animator) animator->SetBool(_body->IsSwimming() ? "DeathOnWater" : "DeathOnGround", true);
}

void DeathController::OnKill() {
  _shading->BlackScreen();
  _levels.LoadScene("GameOver");
}

}  // namespace game::player
