// Runs the effects on the player: begins and ends them when `core::CharacteristicChanged` names them, and
// makes up for the time that the game was closed.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/scene/Tween.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/player/EffectViewManager.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::player {

class EffectsManager {
 public:
  EffectsManager();
  ~EffectsManager() {
    for (const RunningRef& running : _running) running->timer.Stop();
  }

  /// Makes up for the time that the game was closed.
  void Load();
  void ClearAll();

 private:
  void CatchUp(double absence);  // in seconds
  /// One action of an effect, while the action goes on.
  struct Running {
    const EffectData& effect;
    const EffectActionData& action;
    ChangesData change;
    float period;    // seconds
    float coef = 1;  // multiplies the period, from the second period on
    bool isOver = false;
    engine::RunningTween timer = {};
  };
  using RunningRef = std::shared_ptr<Running>;

  void OnSignal(std::string text);
  void Begin(const EffectData& effect);
  void End(const std::string& text);
  void Act(RunningRef running);
  void Wait(const RunningRef& running);
  void Remove(RunningRef running);
  void Change(const std::string& characteristic, const ChangesData& data, bool isWorn = false);
  void OnSkillEffectChange(progression::SkillEffectType type);
  void SlowDown(Running& running) const;
  void RenewClothes();
  void OnPause(bool isPause) { _isPauseSettings = isPause; }
  void OnScreenState(core::ScreenState state) { _isOnMap = state == core::ScreenState::Map; }

  const EffectsData& _data = engine::Bound();
  EffectViewManager* _views = engine::Bound();
  ICharacteristicManager& _characteristics = engine::Bound();
  core::TimeExit& _timeExit = engine::Bound();
  core::Damage& _damage = engine::Bound();
  std::vector<RunningRef> _running;
  bool _isPauseSettings = false, _isOnMap = false;
};

}  // namespace game::player
