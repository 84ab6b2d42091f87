// A shark notices a player who swims for too long. A bar tells how soon.
#pragma once

#include "game/core/ExtraSettings.hpp"
#include "game/core/SharedValues.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/player/HealthBarManager.hpp"
#include "game/player/MovementController.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::hud {

class SharkDetectorView : public ui::AbstractPanel {
 public:
  void Show(bool isShow) { _all->SetActive(isShow); }
  void SetTimer(float part) { _bar->SetAnchors({0, 0}, {part, 1}); }

 private:
  engine::Ref<engine::Object> _all;
  engine::Ref<engine::Rect> _bar;
  FIELDS(SharkDetectorView, _all, _bar)
};

class SharkDetectorManager : public ui::AbstractPanelManager<SharkDetectorView, IHud>,
                             public engine::ITickable {
 public:
  SharkDetectorManager() { _view->Show(false); }

  std::string Uid() const override { return "SharkDetector"; }
  void Tick() override;

  bool IsDetect() const { return _inWater && _time >= _extraSettings.SharkWaitTimeForDetect; }
  /// Seconds that the player has been in the water. Out of the water they run down twice as fast.
  float GetRemainingTime() const { return _inWater ? static_cast<float>(_time) : 0; }
  /// A shark always sees a swimmer this near, in metres.
  float GetMinDistanceForDetect() const { return _extraSettings.SharkMinMandatoryDetectDistance; }
  /// Hides the bar, since a shark already goes for the player.
  void SetSharkAttack();
  void SetSharkAlive(bool isAlive) { _isSharkAlive = isAlive; }

 private:
  void Measure(double passed);
  void Drain(double passed);

  const player::MovementController& _player = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  const ui::WindowsController& _windowsController = engine::Bound();
  const player::HealthBarManager& _healthBarManager = engine::Bound();
  bool _inWater = false, _isSharkAttacked = false, _isSharkAlive = false;
  double _time = 0, _lastTickTime = 0;  // seconds in the water, and real time of the last tick
};

}  // namespace game::hud
