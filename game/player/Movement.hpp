// The player's body in the game scene, with the camera as its first child. It goes and turns as the movement
// controller tells it, floats on the sea, knows the ladders that it touches and rides on the dove.
#pragma once

#include "engine/app/AppEvents.hpp"
#include "engine/audio/Audio.hpp"
#include "engine/graphics/Effects.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/physics/RigidBody.hpp"
#include "engine/scene/Object.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/SharedValues.hpp"

namespace game::player {

enum class Ground { Wood, Sand, Stone, Water };

class Movement : public engine::Component {
 public:
  void Inject(core::Damage* damage, core::Die* die, core::TutorialStepDone* stepDone,
              core::PlayerLookAt* lookAt, core::PlayerStopLookAt* stopLookAt,
              construction::ReplaceSignals* replace, core::ObserverManager* observers,
              engine::AppFocused* focused);

  const glm::vec3& Position() const { return Owner().Position(); }  // of the body's middle
  void SetPosition(const glm::vec3& position);
  /// Zero without a camera.
  glm::vec3 CameraForward() const;
  glm::vec3 CameraPosition() const;
  glm::vec3 Velocity() const;
  bool Grounded() const { return _grounded; }  // the last move ended on a floor, or on the water
  Ground GroundBelow() const;                  // the ground under the feet, for the sound of steps
  float GroundDistance() const { return _groundDistance; }  // down to the dove's floor; 0 without one

  /// Moves the body for one frame. `velocity` is in the body's own directions: z is ahead.
  void Move(const glm::vec3& velocity);
  void Yaw(float angle, float clamp);
  void Pitch(float angle, float clamp);
  bool IsSwimming();
  float WaterLevel() const;  // the height of the waves here

  /// Whether the body touches a ladder, and neither turns its back on the ladder nor is right above it.
  bool UseLadder() const { return _touchLadder && _lookAngle < 150 && _ladderAngle < 176; }
  void EnterLadder(engine::Object& ladder);
  void ExitLadder(engine::Object& ladder);

  void Play(const engine::ClipRef& clip);

 private:
  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnLateFrame() override;

  void OnFocused(bool focused) { _hasFocus = focused; }
  void OnChooseReplace();
  void ChangePlayerPosition(core::PositionType type);
  void PlayAudio(bool active, std::string kind, int amount);
  void OnDie(std::string kind);
  void OnTouch(std::string step);
  void FocusOn(glm::vec3 point, float time);
  void FocusOff() { _focusTime = 0; }

  void Turn();
  float Float(float seconds);
  void Plunge(float speed);
  void MoveEyes(float lag);
  void LookAtLadder();
  void CheckTutorialLook();

  engine::ClipRef _getDamageAudioClip, _plunge;
  engine::Ref<engine::Particles> _splash;

  core::TutorialStepDone* _stepDone = nullptr;
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place;

  engine::CharacterController* _controller = nullptr;
  engine::AudioSource* _audio = nullptr;
  engine::Ref<engine::Object> _camera, _playerPlace;
  engine::Ref<engine::Water> _water;
  glm::quat _rotation{1, 0, 0, 0};  // the direction from which `_yaw` counts
  float _yaw = 0, _pitch = 0;       // degrees to the right and up
  bool _grounded = false, _afloat = false, _hasFocus = true;
  float _groundDistance = 0;
  float _rise = 0;  // how fast the water lifts the body
  glm::vec3 _eyes{0};
  float _lag = 0;   // how far the eyes are above where they belong, after a step down or up
  float _way = 0;   // the distance walked, in steps
  float _sway = 0;  // how much the head moves with the steps, 0 to 1

  std::vector<engine::Ref<engine::Object>> _usedLadder;
  bool _touchLadder = false;
  float _lookAngle = 0, _ladderAngle = 0;

  std::optional<float> _tutorial;  // where the player faced when a lesson began to wait for a look around
  float _neededYaw = 0, _neededPitch = 0, _focusTime = 0;

  FIELDS(Movement, _getDamageAudioClip, _plunge, _splash)
};

/// A component of ladders that lets walking enemies use them.
class LadderForBot : public engine::Component {
 public:
  void EnableNavMeshTrigger() {
    if (_navMeshTrigger) _navMeshTrigger->SetActive(true);
  }

 private:
  engine::Ref<engine::Object> _navMeshTrigger;
  FIELDS(LadderForBot, _navMeshTrigger)
};

}  // namespace game::player
