// What the walking dead and soldiers have in common: a mark above the head, wounds that close and a death
// that takes its time. Nothing in the game derives from it at present.
#pragma once

#include <functional>

#include "game/hud/Marker.hpp"
#include "game/player/DamageView.hpp"

namespace game::enemies {

class BaseDamageableView : public player::DamageView {
 public:
  virtual void OnDie() {}
  /// A red mark, by which it can be attacked with a tap. One that pulses is also seen at the screen's edge.
  virtual void CreateEnemyMarker(bool pulse = false);
  void DestroyEnemyMarker();

  /// For so many seconds `restore` is called once a second, the last time with true.
  void RestoreHP(float timeForRestoreToFull, std::function<void(bool)> restore);
  void StopRestoreHP() { _timeForRestoreHP = 0; }
  /// Fires the animator's trigger `uid` and calls back after `delay` seconds, pauses not counted.
  void StartDieAnimation(const std::string& uid, float delay, std::function<void()> endAnimation);

 protected:
  void OnStarted() override;
  void OnLateFrame() override;

 private:
  void OnEndTimer(int id);

  std::shared_ptr<hud::Marker> _markerForEnemy;
  double _timeForRestoreHP = 0;  // when it ends, 0 while nothing heals
  double _startTimeRestoreHP = 0;
  std::function<void(bool)> _restoreHP;
  int _idDie = 0;
  std::function<void()> _dieAnimation;
  FIELDS_AFTER(DamageView, BaseDamageableView)
};

}  // namespace game::enemies
