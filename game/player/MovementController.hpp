// Moves the player as the controls ask, on foot, in the water and on ladders, or without the controls to a
// given place. Also tells the rest of the game where the player is.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/scene/Layers.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/Stepable.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/player/Movement.hpp"
#include "game/ui/Joys.hpp"

namespace game::player {

/// Metres, seconds and degrees.
struct MovementControllerSettings {
  float Walk = 2, Run = 4, Swiming = 1;  // `Run` is the speed on all islands but the first
  float Backwards = 1;                   // a factor for walking backwards, so that nobody outruns a boar
  float Jump = 5, Gravity = 20;
  float JumpFromWater = 3;               // upwards, out of the water onto an edge
  float AntiBumpFactor = 0.75f;          // downwards on the ground, which keeps the body on it
  float Radius = 0.5f;                   // how near a swimmer has to be to an edge to climb it
  engine::LayerMask Layer;               // of edges to climb
  float Footstep = 0.6f, Splash = 0.6f;  // seconds between two sounds, walking and swimming
  engine::ClipRef _water, _dove, _sand, _stone, _ladder;
  float YawClamp = 360, PitchClamp = 90;

  const engine::ClipRef& Step(Ground ground) const {
    const engine::ClipRef* const steps[] = {&_dove, &_sand, &_stone, &_water};
    return *steps[static_cast<int>(ground)];
  }

  FIELDS(MovementControllerSettings, Walk, Run, Swiming, Backwards, Jump, Gravity, JumpFromWater,
         AntiBumpFactor, Radius, Layer, Footstep, Splash, _water, _dove, _sand, _stone, _ladder, YawClamp,
         PitchClamp)
};

class MovementController : public core::ILateStepable {
 public:
  MovementController();

  glm::vec3 GetPosition() const { return _view ? _view->Position() : glm::vec3(0); }
  void SetPosition(const glm::vec3& position);
  void SetPositionAndLookAt(const glm::vec3& position, const glm::vec3& see, float time);
  void RotateTo(const glm::vec3& point) { _lookAt.Fire(point, 0.1f); }
  void Jump();
  void StopMoving(bool stop) { _disableMove = stop; }

  bool IsSwim() const { return _swimming; }
  bool IsSwimOrJumpFromSwim() const { return GetPosition().y < 0.5f || _isPlayerJumpFromWater; }
  bool IsOnIsland() const;

  bool IsPaused() const override { return false; }
  void LateStep() override;

 private:
  void OnScreenStateChange(core::ScreenState state);
  void OnPause(bool) { EndAutoWalk(); }
  void OnPlaceChange(core::PositionType) { EndAutoWalk(); }
  void OnAutoMove(glm::vec3 target, float minDistance, float turningTime, std::function<void()> onFinish);

  void Move();
  float Speed() const;
  void Climb(float speed);
  void Walk(float speed);
  bool IsEdgeAhead(const glm::vec3& way) const;
  void WalkByItself(glm::vec3& wish, float speed);
  void EndAutoWalk();
  void Footstep();
  void Look();
  void Swim(bool swimming);
  void CountSwimDistance();

  engine::Ref<Movement> _view = engine::Bound<Movement*>();
  const MovementControllerSettings& _settings = engine::Bound();
  ui::JoysPlayer& _player;
  core::HideBeltBar& _hideBeltBar = engine::Bound();
  core::Swimming& _onSwimming = engine::Bound();
  core::StatisticsAdd& _statistics = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  core::AlertsHide& _alertsHide = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  core::PlayerStopLookAt& _stopLookAt = engine::Bound();
  construction::ReplaceSignals& _replace = engine::Bound();
  core::CharacteristicChanged& _characteristic = engine::Bound();
  core::ObservableRef<glm::vec3> _playerVelosity;
  std::shared_ptr<core::IObserverLite<core::PositionType>> _playerPosition;
  std::shared_ptr<core::IObserverLite<core::MapPoint>> _playerPositionMapPoint;

  glm::vec3 _velocity{0};  // in the body's own directions: x is right, z ahead
  double _nextStep = 0;    // when the next step may be heard, in real time
  float _inAir = 0;        // seconds since the last floor
  bool _swimming = false;
  bool _isPlayerJumpFromWater = false;  // the player climbs out of the water
  float _swimDistance = 0;
  glm::vec3 _oldPosition{0};
  core::ScreenState _opened = core::ScreenState::None;
  bool _disableMove = false;
  bool _isJump = false;
  double _timeBlockJump = 0;

  struct AutoWalk {
    glm::vec3 target{0};
    float minDistance = 0, turningTime = 0;
    double start = 0;
    std::function<void()> onFinish;
    float left = 0;     // metres to go, when the player last came nearer
    double nearer = 0;  // game time when the player last came nearer
  };
  std::optional<AutoWalk> _autoWalk;
};

/// Things can't be tapped while the player walks on the home dove.
class BlockWhenMoveOnDove {
 public:
  BlockWhenMoveOnDove()
      : _player(engine::Bound<ui::JoysPlayerSettings>().Joys()), _position(core::kPlayerPosition.Read()) {}

  bool IsBlock() const;

 private:
  ui::JoysPlayer& _player;
  std::shared_ptr<core::IObserverLite<core::PositionType>> _position;
};

}  // namespace game::player
