#include "game/player/MovementController.hpp"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/base/Clock.hpp"
#include "engine/physics/Physics.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::player {
namespace {

constexpr float kStride = 14, kStroke = 4;  // how quickly a walker and a swimmer reach a new speed
constexpr float kLastPush = 1;              // upwards, onto the edge that was climbed
constexpr float kLeap = 0.2f;               // seconds in the air after which a landing is heard
constexpr float kSteers = 0.1f;             // the input that ends an automatic walk
constexpr double kPatience = 2;             // seconds that an automatic walk may come no nearer

}  // namespace

MovementController::MovementController()
    : _player(engine::Bound<ui::JoysPlayerSettings>().Joys()),
      _playerVelosity(core::kPlayerVelosity.Own()),
      _playerPosition(core::kPlayerPosition.Read()),
      _playerPositionMapPoint(core::kPlayerMapPoint.Read()) {
  engine::Bound<core::ScreenStateChange>().Listen(this, &MovementController::OnScreenStateChange);
  engine::Bound<core::AutoMove>().Listen(this, &MovementController::OnAutoMove);
  engine::Bound<core::Pause>().Listen(this, &MovementController::OnPause);
  _playerPosition->Update.Listen(this, &MovementController::OnPlaceChange);
}

void MovementController::SetPosition(const glm::vec3& position) {
  EndAutoWalk();
  if (_view) _view->SetPosition(position);
}

void MovementController::SetPositionAndLookAt(const glm::vec3& position, const glm::vec3& see, float time) {
  SetPosition(position);
  _lookAt.Fire(see, time);
}

bool MovementController::IsOnIsland() const { return core::IsOnIsland(_playerPosition->Value()); }

void MovementController::OnScreenStateChange(core::ScreenState state) {
  _opened = state;
  if (state == core::ScreenState::None) return;
  EndAutoWalk();
  _velocity = glm::vec3(0);
  if (_view) _view->Move(_velocity);
}

void MovementController::OnAutoMove(glm::vec3 target, float minDistance, float turningTime,
                                    std::function<void()> onFinish) {
  const double now = engine::clock::Game();
  const float left = glm::distance(GetPosition(), target);
  // Another click at the same thing doesn't begin the walk anew.
  const double start = _autoWalk && _autoWalk->target == target ? _autoWalk->start : now;
  _autoWalk = AutoWalk{target, minDistance, turningTime, start, std::move(onFinish), left, now};
}

void MovementController::EndAutoWalk() {
  if (!_autoWalk) return;
  _autoWalk.reset();
  _stopLookAt.Fire();
}

void MovementController::LateStep() {
  if (!_view) return;
  if (!_disableMove) {
    if (_opened == core::ScreenState::None) {
      Move();
      Footstep();
    }
    Look();
  }
  Swim(_view->IsSwimming());
}

void MovementController::Move() {
  const glm::vec3 before = _velocity;
  if (_view->UseLadder())
    Climb(Speed());
  else
    Walk(Speed());
  _view->Move(_velocity);
  if (_velocity != before) _playerVelosity->SetValue(_velocity);
}

float MovementController::Speed() const {
  float speed = _swimming ? _settings.Swiming : _settings.Walk;
  if (!_swimming && _playerPosition->Value() == core::PositionType::Island)
    speed = _playerPositionMapPoint->Value().Id == 1 ? 3 : _settings.Run;
  using progression::SkillEffectsManager;
  return speed *
         SkillEffectsManager::GetSkillEffectCoefFromDictionary(progression::SkillEffectType::FastMove);
}

/// Moves up and down a ladder. At its foot the player can step back from it.
void MovementController::Climb(float speed) {
  const float ahead = speed * _player.Straight.Value();
  const bool leaves = ahead < 0 && _view->GroundDistance() < 0.6f;
  _velocity = {speed * _player.Sideways.Value(), leaves ? 0 : ahead, leaves ? ahead : 0};
  _isJump = _isPlayerJumpFromWater = false;
}

void MovementController::Walk(float speed) {
  const float seconds = engine::clock::Delta();
  glm::vec3 wish(speed * _player.Sideways.Value(), 0, speed * _player.Straight.Value());
  if (wish.z < 0) wish.z *= _settings.Backwards;
  if (_autoWalk) WalkByItself(wish, speed);

  const bool rose =
      std::exchange(_isPlayerJumpFromWater, (_swimming || _isPlayerJumpFromWater) && IsEdgeAhead(wish));
  if (_isPlayerJumpFromWater)
    _velocity.y = _settings.JumpFromWater;
  else if (rose)
    _velocity.y = kLastPush;
  else if (_view->Grounded())
    _velocity.y = std::exchange(_isJump, false) ? _settings.Jump : -_settings.AntiBumpFactor;
  else
    _velocity.y -= _settings.Gravity * seconds;

  const float part = 1 - std::exp(-(_swimming ? kStroke : kStride) * seconds);
  _velocity.x += (wish.x - _velocity.x) * part;
  _velocity.z += (wish.z - _velocity.z) * part;
}

/// Whether a swimmer has an edge ahead. He pulls himself up while it is there, until his feet are above it.
bool MovementController::IsEdgeAhead(const glm::vec3& way) const {
  if (way == glm::vec3(0)) return false;
  const glm::vec3 ahead = glm::normalize(_view->Owner().Rotation() * way);
  const engine::Box reach{GetPosition() + ahead * _settings.Radius, {0.15f, 0.8f, 0.15f}};
  // Nets float beside the dove. Furniture stands on it, and nobody climbs onto that.
  const auto isNet = [](const engine::Collider* station) { return station->Bounds().Min().y < -0.1f; };
  return !engine::physics::OverlapBox(reach, _settings.Layer).empty() ||
         std::ranges::any_of(engine::physics::OverlapBox(reach, {"Station"}), isNet);
}

void MovementController::WalkByItself(glm::vec3& wish, float speed) {
  constexpr float kStep = 0.1f;  // metres
  const double now = engine::clock::Game();
  const float left = glm::distance(GetPosition(), _autoWalk->target);
  if (left < _autoWalk->left - kStep) {
    _autoWalk->left = left;
    _autoWalk->nearer = now;
  }
  const bool isSteered =
      std::abs(wish.x) > kSteers || std::abs(wish.z) > kSteers || std::abs(_player.Yaw.Value()) > kSteers;
  if (isSteered || now > _autoWalk->nearer + kPatience) return EndAutoWalk();
  _lookAt.Fire(_autoWalk->target, _autoWalk->turningTime);
  if (left < _autoWalk->minDistance) {
    const auto onFinish = std::move(_autoWalk->onFinish);
    _autoWalk.reset();
    if (onFinish) onFinish();
    return;
  }
  const auto time = static_cast<float>(now - _autoWalk->start);
  wish.z = speed * std::min(time / 0.5f, 1.f);
}

void MovementController::Jump() {
  const double now = engine::clock::Game();
  if (!_view || !_view->Grounded() || now < _timeBlockJump) return;
  _isJump = true;
  _timeBlockJump = now + 0.8;
}

void MovementController::Footstep() {
  const bool climbs = !_view->Grounded() && _view->UseLadder();
  if (!_view->Grounded() && !climbs) {
    _inAir += engine::clock::Delta();
    return;
  }
  const Ground ground = _view->GroundBelow();
  const bool isAfloat = ground == Ground::Water;
  const bool lands = std::exchange(_inAir, 0.f) > kLeap && !isAfloat;
  const double now = engine::clock::Real();
  const glm::vec3 velocity = _view->Velocity();
  const float speed = climbs ? std::abs(velocity.y) : glm::length(glm::vec2(velocity.x, velocity.z));
  if (!lands && (now < _nextStep || speed < 0.3f)) return;
  _view->Play(climbs ? _settings._ladder : _settings.Step(ground));
  _nextStep =
      now + (isAfloat ? _settings.Splash : _settings.Footstep * std::min(1.f, _settings.Walk / speed));
}

void MovementController::Look() {
  _view->Yaw(_player.Yaw.Value() * _player.Sensitivity(), _settings.YawClamp);
  _view->Pitch(_player.Pitch.Value() * _player.Sensitivity(), _settings.PitchClamp);
}

void MovementController::Swim(bool swimming) {
  if (swimming != _swimming) {
    _characteristic.Fire(swimming ? "Swimming.on" : "Swimming.off");
    if (swimming) _replace.Reset.Fire();
    _swimming = swimming;
    if (!swimming && _view) _view->Play(_settings.Step(Ground::Water));  // water runs off the player
    _hideBeltBar.Fire(swimming);
    _onSwimming.Fire(swimming);
    _oldPosition = GetPosition();
    if (!swimming)
      _alertsHide.Fire(core::AlertTypes::First);
    else if (!IsOnIsland())
      _alertsShow.Fire("Swimming");
  }
  if (_swimming) CountSwimDistance();
}

void MovementController::CountSwimDistance() {
  _swimDistance += glm::distance(GetPosition(), _oldPosition);
  _oldPosition = GetPosition();
  if (_swimDistance >= 1) _statistics.Fire("player.swimDistance", std::exchange(_swimDistance, 0.f));
}

bool BlockWhenMoveOnDove::IsBlock() const {
  constexpr float kSensitive = 0.05f;
  return _position->Value() == core::PositionType::Anchor &&
         std::max(std::abs(_player.Sideways.Value()), std::abs(_player.Straight.Value())) > kSensitive;
}

}  // namespace game::player
