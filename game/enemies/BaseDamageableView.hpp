// An enemy's body with a red mark, health that comes back and an animation of its death. Nothing in the game
// derives from it at present.
#pragma once

#include <functional>

#include "game/hud/Marker.hpp"
#include "game/player/DamageView.hpp"

namespace game::enemies {

class BaseDamageableView : public player::DamageView {
 public:
  virtual void OnDie() {}
  /// Shows a red mark. A tap on it attacks the enemy. With `pulse` the mark is also seen at the screen's
  /// edge.
  virtual void CreateEnemyMarker(bool pulse = false);
  void DestroyEnemyMarker();

  /// Calls `restore` once a second for `timeForRestoreToFull` seconds, the last time with true.
  void RestoreHP(float timeForRestoreToFull, std::function<void(bool)> restore);
  void StopRestoreHP() { _timeForRestoreHP = 0; }
  /// Fires the animator's trigger `uid`. Calls `endAnimation` after `delay` seconds, pauses not counted.
  void StartDieAnimation(const std::string& uid, float delay, std::function<void()> endAnimation);

 protected:
  void OnStarted() override;
  void OnLateFrame() override;

 private:
  void OnEndTimer(int id);

  std::shared_ptr<hud::Marker> _markerForEnemy;
  double _timeForRestoreHP = 0;  // game time when healing ends, 0 while nothing heals
  double _startTimeRestoreHP = 0;
  std::function<void(bool)> _restoreHP;
  int _idDie = 0;
  std::function<void()> _dieAnimation;
  FIELDS_AFTER(DamageView, BaseDamageableView)
};

}  // namespace game::enemies
