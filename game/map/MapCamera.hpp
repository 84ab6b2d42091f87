// The camera that hangs over the map. It follows the finger, and goes by itself to what the player should
// see.
#pragma once

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Tween.hpp"

namespace game::map {

/// Moves the point over which the camera hangs. Past the edge of the map it is held back like by a spring.
class CameraMover : public engine::Component {
 public:
  void SetMinMaxCoords(const glm::vec3& min, const glm::vec3& max);
  void MoveCameraToPosition(const glm::vec3& point, double seconds);
  void OnMoveX(float value) { _delta.x -= value * SPEED_MOVE_CAMERA; }
  void OnMoveZ(float value) { _delta.z -= value * SPEED_MOVE_CAMERA; }

 private:
  static constexpr float SPEED_MOVE_CAMERA = 200;

  void OnFrame() override;
  float GetElastic(float move, float over) const;

  float _lerpMove = 0.3f;    // how much of the movement stays in each frame
  float _ssmMove = 0.0005f;  // what is less than this, squared, is none
  float _softKoef = 0.05f, _deltaKoef = 0.015f;
  float _margin = 12;  // beyond the outermost places
  FIELDS(CameraMover, _lerpMove, _ssmMove, _softKoef, _deltaKoef, _margin)

  glm::vec3 _minCoords{0}, _maxCoords{0};
  glm::vec3 _pointToMove{0};  // where it was sent last: until the lessons are over it stays there
  glm::vec3 _move{0}, _delta{0};
  engine::RunningTween _way;
};

class ViewController : public engine::Component {
 public:
  static constexpr double MOVE_TIME = 0.75;  // seconds

  engine::Camera* GetCamera() const { return _camera; }
  CameraMover& Mover() const { return *_cameraMover; }
  /// The scene's other cameras rest meanwhile.
  void Show(bool on);
  void MoveCameraToPosition(const glm::vec3& point) { _cameraMover->MoveCameraToPosition(point, MOVE_TIME); }

 private:
  engine::Ref<engine::Camera> _camera;
  engine::Ref<CameraMover> _cameraMover;
  FIELDS(ViewController, _camera, _cameraMover)

  std::vector<engine::Ref<engine::Camera>> _others;
};

}  // namespace game::map
