#include "game/map/MapCamera.hpp"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"

namespace game::map {

COMPONENT(CameraStickController)
COMPONENT(CameraMover)
COMPONENT(ViewController)

void CameraMover::IncZoom(float zoom) { SetZoom(glm::clamp(Zoom() + zoom, _zoomMin, _zoomMax)); }

void CameraMover::UpdateZoom() {
  constexpr float kOfPixels = 0.1f;
  const std::vector<engine::Finger>& fingers = engine::Input::Fingers();
  if (fingers.size() != 2) return;
  const glm::vec2 apart = fingers[1].position - fingers[0].position;
  const glm::vec2 before = apart - fingers[1].moved + fingers[0].moved;
  IncZoom((glm::length(before) - glm::length(apart)) * kOfPixels);
}

glm::vec3 CameraMover::BorderOf(float zoom) const {
  const float range = _zoomMax - _zoomMin;
  const float part = range == 0 ? 1 : glm::clamp((zoom - _zoomMin) / range, 0.f, 1.f);
  return glm::mix(_koefBorderNear, _koefBorderFar, part) * zoom;
}

void CameraMover::SetMinMaxCoords(const glm::vec3& min, const glm::vec3& max) {
  _minCoords = min - glm::vec3(_margin, 0, _margin);
  _maxCoords = max + glm::vec3(_margin, 0, _margin);
}

void CameraMover::MoveCameraToPosition(const glm::vec3& point, double seconds) {
  _pointToMove = {point.x, Owner().Position().y, point.z};
  _way.Stop();
  if (seconds > 0)
    _way = engine::Tween(*this).Move(_pointToMove, seconds).RealTime();
  else
    Owner().SetPosition(_pointToMove);
}

void CameraMover::OnFrame() {
  const glm::vec3 delta = std::exchange(_delta, glm::vec3(0));
  if (_way.IsRunning()) return;
  if (delta != glm::vec3(0)) _move = delta;
  _move *= _lerpMove;
  if (glm::dot(_move, _move) < _ssmMove) return;
  const bool isFree = core::Lessons::TutorialDone;
  const glm::vec3 min = isFree ? _minCoords : _pointToMove, max = isFree ? _maxCoords : _pointToMove;
  const glm::vec3 place = Owner().Position();
  const glm::vec3 over = glm::clamp(place + _move, min, max) - (place + _move);
  for (const int axis : {0, 2})
    if (std::abs(over[axis]) > 0.01f) _move[axis] = GetElastic(_move[axis], over[axis]);
  Owner().SetPosition(place + _move);
}

float CameraMover::GetElastic(float move, float over) const {
  return _deltaKoef * over + move / (std::abs(over) * _softKoef + 1);
}

void ViewController::Show(bool on) {
  if (on) {
    for (engine::Camera* const camera : engine::Camera::Running())
      if (!camera->Target() && camera != GetCamera()) _others.emplace_back(camera);
  }
  GetCamera()->SetEnabled(on);
  for (const auto& other : _others)
    if (other) other->SetEnabled(!on);
  if (!on) _others.clear();
}

}  // namespace game::map
