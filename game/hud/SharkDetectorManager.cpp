#include "game/hud/SharkDetectorManager.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"

namespace game::hud {

COMPONENT(SharkDetectorView)

void SharkDetectorManager::SetSharkAttack() {
  if (!_isSharkAlive) return;
  _isSharkAttacked = true;
  _view->Show(false);
}

void SharkDetectorManager::Tick() {
  const double now = engine::clock::Real(), passed = now - std::exchange(_lastTickTime, now);
  if (!_isSharkAlive || _place->Value() != core::PositionType::Anchor) return _view->Show(false);
  if (_isSharkAttacked) {
    if (_player.IsSwim()) return;
    _inWater = _isSharkAttacked = false;
    _time = 0;
  }
  Measure(passed);
  if (_inWater) _view->SetTimer(GetRemainingTime() / _extraSettings.SharkWaitTimeForDetect);
}

void SharkDetectorManager::Measure(double passed) {
  if (!_player.IsSwim()) return Drain(passed);
  if (!_inWater) {
    _inWater = true;
    _time = 0;
  } else if (_windowsController.OpenWindows() <= 1) {
    _time = std::min(_time + passed, static_cast<double>(_extraSettings.SharkWaitTimeForDetect));
  }
  _view->Show(true);
}

/// Empties the bar twice as fast as it has filled.
void SharkDetectorManager::Drain(double passed) {
  _time = std::max(_time - 2 * passed, 0.0);
  if (_time == 0) _inWater = false;
  _view->Show(_inWater && !_healthBarManager.NowShow());
}

}  // namespace game::hud
