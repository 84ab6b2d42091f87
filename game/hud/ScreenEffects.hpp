// What covers the screen or its edges for a moment: the flash of a hit, the side it came from, and the dark
// in which something happens.
#pragma once

#include "engine/container/Container.hpp"
#include "game/core/LevelManager.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/player/Movement.hpp"
#include "game/player/MovementController.hpp"
#include "game/player/PlayerStatus.hpp"
#include "game/ui/Sprites.hpp"
#include "game/ui/Window.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::hud {

/// Lets its object cover the whole screen, behind all windows.
class ResizeAllScreen : public engine::Component {
 public:
  void Resize();  // only the first call counts

 private:
  bool _isResizeDone = false;
};

class DamageShowView : public ui::AbstractWindowPrefab {
 public:
  void ShowImage(bool isShow);
  /// Plays one flash, twice as fast for a hit as for an effect that hurts or for low health.
  void OnDamage(bool isActiveDamage, bool isHalfBright, ui::Action onEnd);
  void Stop();

 private:
  void OnEndShow() { ui::Do(_onEndShow); }  // called by the animation clip

  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::Group> _group;
  engine::Ref<engine::Object> _image;
  ui::Action _onEndShow;
  FIELDS(DamageShowView, _animator, _group, _image)
  OPERATIONS_AFTER(ui::AbstractWindowPrefab, DamageShowView, OnEndShow)
};

/// Flashes at every hit, and again and again while hardly any health is left.
class DamageShowManager : public engine::ITickable {
 public:
  static constexpr float MINIMUM_PERCENT_HEALTH_FOR_SHOW = 1;

  DamageShowManager();
  void Tick() override { CheckHealth(); }

 private:
  void OnDamage(bool active, const std::string& place, int amount);
  void Flash(bool active);
  void OnEndShow();
  void OnPause(bool isPause);
  void OnUnloadLevel();
  void CheckHealth();
  bool IsLow() const { return _playerStatus.Health.Normalized() * 100 < MINIMUM_PERCENT_HEALTH_FOR_SHOW; }

  engine::Ref<DamageShowView> _view = engine::Bound();
  core::Damage& _damage = engine::Bound();
  player::PlayerStatus& _playerStatus = engine::Bound();
  core::PauseSettings& _pauseSettings = engine::Bound();
  core::UnloadLevel& _unloadLevel = engine::Bound();
  bool _isUnload = false, _isLowHealth = false, _isPause = false, _isShowNow = false;
};

/// Lights up its control and fades it out. The control's anchors are relative to the whole screen.
class UIAlphaDecaying : public engine::Component {
 public:
  void Act(float amount);

 private:
  void OnCreated() override;
  void OnStarted() override;

  engine::Ref<engine::Group> _widget;
  engine::RunningTween _sequence;
};

/// Lights the edge of the screen on the side that a hit came from.
class UIZoneDamage : public engine::Component {
 public:
  void Inject(core::DamageWithPosition* hits);
  void Act(float amount, const glm::vec3& damage);
  /// Above 0: `a` lies to the right of `b`, seen from above.
  static float LeftOrRight(const glm::vec3& a, const glm::vec3& b) { return a.x * b.z - a.z * b.x; }

 private:
  void OnHit(std::string, int amount, glm::vec3 from) { Act(static_cast<float>(amount) / 8, from); }

  engine::Ref<player::Movement> _player;  // the scene's player, unless the template names one
  engine::Ref<UIAlphaDecaying> _zoneFront, _zoneBack, _zoneRight, _zoneLeft;
  FIELDS(UIZoneDamage, _player, _zoneFront, _zoneBack, _zoneRight, _zoneLeft)
};

/// Turns the screen dark and lets something happen meanwhile.
class Shading : public engine::Component {
 public:
  void Inject(player::MovementController* movement) { _movement = movement; }

  /// The action runs once the screen is dark. With `showOnStart` the screen stays dark for a while after.
  void ShowShading(ui::Action action, bool showOnStart);
  void BlackScreen();  // dark at once, until somebody hides the object
  void EndAction();

 private:
  void OnFrame() override;
  void Cover(float alpha);

  float _timeToCreateBoat = 0.6f;  // real seconds until the action runs
  float _timeToEnd = 1.4f;         // real seconds until the screen is light again
  player::MovementController* _movement = nullptr;
  engine::Ref<engine::Image> _image;
  ui::Action _action;
  double _isStart = 0, _isEnd = 0;  // when the action runs and when it is light again, in real time; 0: never
  bool _showOnStart = false;
  FIELDS(Shading, _timeToCreateBoat, _timeToEnd, _image)
};

}  // namespace game::hud
