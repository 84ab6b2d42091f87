#include "tests/play/Castaway.hpp"

#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/app/Script.hpp"
#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/input/Input.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace first_scene {

using namespace engine;

namespace {

constexpr float kEyes = 1.6f;    // above the feet
constexpr float kAfloat = 1.4f;  // of the body under water while it swims
constexpr float kClimb = 2.8f;   // metres a second

/// Comes closer by the same part in the same time, whatever the frame rate is.
template <class T>
void Approach(T& value, const T& goal, float speed, float seconds) {
  value += (goal - value) * (1 - std::exp(-speed * seconds));
}

float Axis(Key more, Key less) { return float(Input::IsDown(more)) - float(Input::IsDown(less)); }

const script::Report kBody("body", [] {
  const Castaway* const castaway = World::Find<Castaway>();
  return !castaway                                        ? "is nobody in this scene"
         : castaway->IsSwimming()                         ? "swims"
         : castaway->Owner().Find<Walker>()->IsGrounded() ? "stands"
                                                          : "jumps";
});

}  // namespace

COMPONENT(Castaway)

void Castaway::OnCreated() {
  _body = Owner().Find<Walker>();
  _sounds = Owner().Find<AudioSource>();
}

void Castaway::OnFrame() {
  const float seconds = clock::Frame();
  if (seconds <= 0) return;
  if (Window::IsPointerHeld()) Turn();
  Move(seconds);
  Sway(seconds);
}

void Castaway::Turn() {
  const glm::vec2 look = Input::Look() * Sensitivity;
  _yaw += look.x;
  _pitch = std::clamp(_pitch + look.y, -85.f, 85.f);
  Owner().SetLocalAngles({0, _yaw, 0});
}

glm::vec3 Castaway::Wish() const {
  if (!Window::IsPointerHeld()) return {};
  const glm::vec3 keys(Axis("D", "A"), 0, Axis("W", "S"));
  if (keys == glm::vec3(0)) return keys;
  return Owner().Rotation() * glm::normalize(keys) * (_swimming ? Swim : Walk);
}

void Castaway::Move(float seconds) {
  const glm::vec3 wish = Wish();
  const float depth = Sea->HeightAt(Owner().Position()) - Owner().Position().y;
  Enter(_swimming ? depth > 0.5f : depth > 1);

  const float upright = std::exchange(_speed.y, 0);
  Approach(_speed, wish, _swimming ? 3 : _body->IsGrounded() ? 14 : 4, seconds);
  _speed.y = upright;
  // Who swims against the dove pulls himself up.
  const bool climbed = _climbing;
  _climbing = (_swimming || _climbing) && IsEdgeAhead(wish);
  if (_climbing)
    _speed.y = kClimb;
  else if (climbed)
    _speed.y = 1;
  else
    _swimming ? Float(seconds) : Fall(seconds);
  _body->Move(_speed * seconds);
}

void Castaway::Fall(float seconds) {
  if (!_body->IsGrounded()) {
    _speed.y -= Gravity * seconds;
    return;
  }
  if (_speed.y < -3) _dip = std::min(0.25f, -_speed.y * 0.03f);
  _speed.y = Window::IsPointerHeld() && Input::IsDown("Space") ? Jump : -1;
}

bool Castaway::IsEdgeAhead(const glm::vec3& wish) const {
  if (wish == glm::vec3(0)) return false;
  const glm::vec3 middle = Owner().Position() + glm::vec3(0, 0.9f, 0) + glm::normalize(wish) * 0.45f;
  return !physics::OverlapBox({middle, {0.15f, 0.9f, 0.15f}}, {"Foundation"}).empty();
}

void Castaway::Float(float seconds) {
  const float afloat = Sea->HeightAt(Owner().Position()) - kAfloat;
  _speed.y += (afloat - Owner().Position().y) * 18 * seconds;
  Approach(_speed.y, 0.f, 3.5f, seconds);
}

void Castaway::Enter(bool water) {
  if (std::exchange(_swimming, water) == water || !water) return;
  const float force = std::clamp(-_speed.y / 5, 0.2f, 1.f);
  _speed.y *= 0.5f;
  _sounds->PlayOnce(Plunge, force);
  glm::vec3 surface = Owner().Position();
  surface.y = Sea->HeightAt(surface);
  Splash->PlayAt(surface);
}

/// The head bobs with the steps, and with the sea under the dove.
void Castaway::Sway(float seconds) {
  const float speed = glm::length(glm::vec2(_body->Velocity().x, _body->Velocity().z));
  const bool steps = speed > 0.3f && (_swimming || _body->IsGrounded());
  Approach(_sway, steps ? std::min(speed / Walk, 1.f) : 0, 8, seconds);
  Approach(_dip, 0.f, 7, seconds);
  const float before = _way;
  if (steps) _way += speed * seconds * (_swimming ? 0.7f : 0.75f);
  if (std::floor(_way) != std::floor(before)) _sounds->PlayOnce(_swimming ? Stroke : Step, 0.6f);

  const float stride = _way * glm::pi<float>(), sea = float(clock::Game());
  const float height = std::abs(std::sin(stride)) * 0.045f * _sway + std::sin(sea * 0.9f) * 0.012f - _dip;
  Eyes->Owner().SetLocalPosition({std::cos(stride) * 0.02f * _sway, kEyes + height, 0});
  const float roll = std::cos(stride) * 0.35f * _sway + std::sin(sea * 0.7f) * 0.5f;
  Eyes->Owner().SetLocalAngles({-_pitch, 0, roll});
}

}  // namespace first_scene
