#include "game/player/Movement.hpp"

#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/base/Clock.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"

namespace game::player {
namespace {

constexpr glm::vec3 kUp(0, 1, 0);
constexpr float kDraught = 0.2f;   // how far under water the middle of a swimmer is
constexpr float kBobbing = 0.15f;  // how far a swimmer may rise above the surface without leaving the water
constexpr float kBuoyancy = 18, kDrag = 3.5f;
constexpr float kSplashes = 1.5f;  // metres a second: slower falls into the water make no splash
constexpr float kStep = 1.3f;      // metres
constexpr float kLookAround = 15;  // degrees
constexpr float kKnees = 0.03f;    // how far the knees give way after a fall, for each metre a second
constexpr float kEyesFollow = 12;  // how quickly the eyes catch up with the body

/// Keeps the angle within one turn, and within `half` to either side.
float Clamp(float angle, float half) {
  if (angle < -360) angle += 360;
  if (angle > 360) angle -= 360;
  return std::clamp(angle, -half, half);
}

float Angle(const glm::vec3& one, const glm::vec3& other) {
  const float lengths = glm::length(one) * glm::length(other);
  return lengths > 0 ? glm::degrees(std::acos(std::clamp(glm::dot(one, other) / lengths, -1.f, 1.f))) : 0;
}

glm::vec3 Flat(const glm::vec3& vector) { return {vector.x, 0, vector.z}; }

/// How far to turn from one heading to another, the short way.
float ShortWay(float from, float to) { return std::remainder(to - from, 360.f); }

}  // namespace

COMPONENT(Movement)
COMPONENT(LadderForBot)

void Movement::Inject(core::Damage* damage, core::Die* die, core::TutorialStepDone* stepDone,
                      core::PlayerLookAt* lookAt, core::PlayerStopLookAt* stopLookAt,
                      construction::ReplaceSignals* replace, core::ObserverManager* observers,
                      engine::AppFocused* focused) {
  const auto listen = [this](auto* signal, auto method) {
    if (!signal) return;
    signal->Leave(this, method);
    signal->Listen(this, method);
  };
  _stepDone = stepDone;
  listen(damage, &Movement::PlayAudio);
  listen(die, &Movement::OnDie);
  listen(stepDone, &Movement::OnTouch);
  listen(lookAt, &Movement::FocusOn);
  listen(stopLookAt, &Movement::FocusOff);
  listen(replace ? &replace->Choose : nullptr, &Movement::OnChooseReplace);
  listen(focused, &Movement::OnFocused);
  if (!observers) return;
  _place = core::kPlayerPosition.Read(*observers);
  listen(&_place->Update, &Movement::ChangePlayerPosition);
}

void Movement::OnCreated() {
  _controller = Owner().Find<engine::CharacterController>();
  _audio = Owner().Find<engine::AudioSource>();
  if (!Owner().Children().empty()) _camera = Owner().Children().front();
  if (_camera) _eyes = _camera->LocalPosition();
  _rotation = Owner().LocalRotation();
}

void Movement::SetPosition(const glm::vec3& position) {
  Owner().SetPosition(position);
  _afloat = false;
}

glm::vec3 Movement::CameraForward() const { return _camera ? _camera->Forward() : glm::vec3(0); }
glm::vec3 Movement::CameraPosition() const { return _camera ? _camera->Position() : glm::vec3(0); }
glm::vec3 Movement::Velocity() const { return _controller ? _controller->Velocity() : glm::vec3(0); }

void Movement::Move(const glm::vec3& velocity) {
  const float seconds = engine::clock::Delta();
  if (!_controller || seconds <= 0) return;
  const bool rises = velocity.y > 0;
  const float height = Position().y;
  glm::vec3 way = velocity;
  if (_afloat && !rises) way.y = Float(seconds);
  _controller->Move(Owner().Rotation() * way * seconds);

  const bool floats = !rises && Position().y < WaterLevel() + (_afloat ? kBobbing : 0);
  if (floats && !_afloat) Plunge(velocity.y);
  _afloat = floats;
  const bool lands = !_grounded && _controller->IsGrounded();
  const bool steps = _grounded && _controller->IsGrounded() && !_afloat;
  _grounded = _afloat || _controller->IsGrounded();
  MoveEyes(lands ? std::max(velocity.y * kKnees, -0.25f) : steps ? height - Position().y : 0);
}

/// The vertical speed of a swimmer, who swings around the surface until he lies still.
float Movement::Float(float seconds) {
  _rise += (WaterLevel() - kDraught - Position().y) * kBuoyancy * seconds;
  return _rise *= std::exp(-kDrag * seconds);
}

Ground Movement::GroundBelow() const {
  static const engine::LayerMask kLand{"Island"};
  if (_afloat) return Ground::Water;
  const engine::Collider* const ground = _controller ? _controller->Ground() : nullptr;
  if (!ground || ground->Owner().Tag() == "Wood") return Ground::Wood;
  if (ground->Owner().Tag() == "Stone") return Ground::Stone;
  return kLand.Has(ground->Owner().Layer()) ? Ground::Sand : Ground::Wood;
}

void Movement::Plunge(float speed) {
  _rise = speed / 2;
  if (speed > -kSplashes) return;
  Play(_plunge);
  if (_splash) _splash->PlayAt({Position().x, WaterLevel(), Position().z});
}

/// Lets the eyes rise a little with each step, and follow softly after stairs and falls.
void Movement::MoveEyes(float lag) {
  const float seconds = engine::clock::Delta();
  const glm::vec3 velocity = Velocity();
  const float speed = _grounded ? glm::length(glm::vec2(velocity.x, velocity.z)) : 0;
  _way += speed * seconds / kStep;
  _sway += (std::min(speed / 2, 1.f) - _sway) * (1 - std::exp(-8 * seconds));
  _lag = std::clamp(_lag + lag, -0.5f, 0.5f) * std::exp(-kEyesFollow * seconds);
  const float rise = std::abs(std::sin(_way * glm::pi<float>())) * 0.03f * _sway;
  if (_camera) _camera->SetLocalPosition(_eyes + kUp * (_lag + rise));
}

void Movement::Yaw(float angle, float clamp) {
  _yaw = Clamp(_yaw + angle, clamp);
  Turn();
}

void Movement::Pitch(float angle, float clamp) {
  _pitch = Clamp(_pitch + angle, clamp);
  Turn();
}

void Movement::Turn() {
  Owner().SetLocalRotation(_rotation * engine::FromAngles({0, _yaw, 0}));
  if (_camera) _camera->SetLocalAngles({-_pitch, 0, 0});
}

bool Movement::IsSwimming() {
  const auto floor = engine::physics::SweepSphere(0.25f, {Position(), -kUp}, 10, {"Foundation"});
  _groundDistance = floor ? floor->distance : 0;
  return _afloat || Position().y <= WaterLevel();
}

float Movement::WaterLevel() const { return _water ? _water->HeightAt(Position()) : 0; }

void Movement::EnterLadder(engine::Object& ladder) {
  _usedLadder.push_back(ladder);
  _touchLadder = true;
}

void Movement::ExitLadder(engine::Object& ladder) {
  std::erase_if(_usedLadder, [&](const auto& used) { return used.Get() == &ladder; });
  _touchLadder = !_usedLadder.empty();
}

void Movement::OnChooseReplace() {
  _usedLadder.clear();
  _touchLadder = false;
}

/// Ties the body to the home dove while the player is there, so that it rides along.
void Movement::ChangePlayerPosition(core::PositionType type) {
  const bool onDove = type == core::PositionType::Anchor;
  if (!onDove) OnChooseReplace();
  if (!_playerPlace) _playerPlace = engine::World::FindByTag("PlayerPlace");
  if (!_playerPlace) return;
  engine::Object* parent = _playerPlace;
  for (int up = 0; !onDove && up < 2 && parent; ++up) parent = parent->Parent();
  Owner().SetParent(parent, engine::Object::Keep::World);
  _rotation = Owner().LocalRotation() * engine::FromAngles({0, -_yaw, 0});
}

void Movement::PlayAudio(bool active, std::string, int amount) {
  if (active && amount > 2) Play(_getDamageAudioClip);
}

/// Silences all hits after the deadly one.
void Movement::OnDie(std::string) {
  engine::Later(*this, 0, [this] { _getDamageAudioClip = nullptr; });
}

void Movement::Play(const engine::ClipRef& clip) {
  if (_audio) _audio->PlayOnce(clip);
}

void Movement::OnTouch(std::string step) {
  if (step == "Move" && _camera) _tutorial = _camera->Angles().y;
}

void Movement::FocusOn(glm::vec3 point, float time) {
  if (!_camera) return;
  const glm::vec3 angles = _camera->AnglesTowards(point);
  _neededYaw = _yaw + ShortWay(Owner().Angles().y, angles.y);
  _neededPitch = -ShortWay(0, angles.x);
  _focusTime = std::max(time, 1e-3f);
}

void Movement::OnStarted() { _water = engine::World::Find<engine::Water>(); }

void Movement::OnFrame() {
  if (!_hasFocus) return;
  if (_touchLadder) LookAtLadder();
  if (_tutorial) CheckTutorialLook();
}

void Movement::LookAtLadder() {
  std::erase_if(_usedLadder, [](const auto& ladder) { return !ladder; });
  _touchLadder = !_usedLadder.empty();
  if (!_touchLadder) return;
  const engine::Object& ladder = *_usedLadder.front();
  const glm::vec3 way = ladder.Position() - Position();
  _lookAngle = Angle(Flat(Owner().Forward()), Flat(way));
  const bool alongX = std::abs(ladder.Forward().x) > 0.99f;
  _ladderAngle = Angle(kUp, {alongX ? 0 : way.x, way.y, alongX ? way.z : 0});
}

void Movement::CheckTutorialLook() {
  if (!_camera || std::abs(ShortWay(*_tutorial, _camera->Angles().y)) < kLookAround) return;
  _tutorial.reset();
  _stepDone->Fire("Look");
}

void Movement::OnLateFrame() {
  if (_focusTime <= 0) return;
  const float seconds = engine::clock::Delta(), part = std::min(seconds / _focusTime, 1.f);
  _yaw += (_neededYaw - _yaw) * part;
  _pitch += (_neededPitch - _pitch) * part;
  _focusTime -= seconds;
  Turn();
}

}  // namespace game::player
