// The camera that hangs over the map. It follows the finger, and goes by itself to what the player should
// see.
#pragma once

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Tween.hpp"

namespace game::map {

/// The camera at the end of its arm.
class CameraStickController : public engine::Component {
 public:
  engine::Camera* GetCamera() const { return _camera; }
  /// How far it hangs from the point over which it was put.
  float Zoom() const { return -_camera->Owner().LocalPosition().z; }
  void SetZoom(float zoom) { _camera->Owner().SetLocalPosition({0, 0, -zoom}); }

 private:
  engine::Ref<engine::Camera> _camera;
  FIELDS(CameraStickController, _camera)
};

/// Moves the point over which the camera hangs. Past the edge of the map it is held back like by a spring.
class CameraMover : public engine::Component {
 public:
  void SetMinMaxCoords(const glm::vec3& min, const glm::vec3& max);
  void MoveCameraToPosition(const glm::vec3& point, double seconds);
  void OnMoveX(float value) { _delta.x -= value * SPEED_MOVE_CAMERA; }
  void OnMoveZ(float value) { _delta.z -= value * SPEED_MOVE_CAMERA; }

  float Zoom() const { return _stick->Zoom(); }
  void SetZoom(float zoom) { _stick->SetZoom(zoom); }
  void ZoomMax() { SetZoom(_zoomMax); }
  void ZoomMin() { SetZoom(_zoomMin); }
  void ZoomPlus() { IncZoom(kNotch); }
  void IncZoom(float zoom);
  /// Two fingers that part bring the sea nearer.
  void UpdateZoom();
  /// What the point can reach so that the edge of the map is seen: less from afar.
  glm::vec3 MinCoord() const { return _minCoords + BorderOf(Zoom()); }
  glm::vec3 MaxCoord() const { return _maxCoords - BorderOf(Zoom()); }

 private:
  static constexpr float SPEED_MOVE_CAMERA = 200, kNotch = 0.1f;

  void OnFrame() override;
  float GetElastic(float move, float over) const;
  glm::vec3 BorderOf(float zoom) const;

  engine::Ref<CameraStickController> _stick;
  float _lerpMove = 0.3f;    // how much of the movement stays in each frame
  float _ssmMove = 0.0005f;  // what is less than this, squared, is none
  float _softKoef = 0.05f, _deltaKoef = 0.015f;
  float _margin = 12;  // beyond the outermost places
  float _zoomMin = 60, _zoomMax = 130;
  glm::vec3 _koefBorderNear{0}, _koefBorderFar{0};  // for each unit of the shortest and the longest arm
  FIELDS(CameraMover, _stick, _lerpMove, _ssmMove, _softKoef, _deltaKoef, _margin, _zoomMin, _zoomMax,
         _koefBorderNear, _koefBorderFar)

  glm::vec3 _minCoords{0}, _maxCoords{0};
  glm::vec3 _pointToMove{0};  // where it was sent last: until the lessons are over it stays there
  glm::vec3 _move{0}, _delta{0};
  engine::RunningTween _way;
};

class ViewController : public engine::Component {
 public:
  static constexpr double MOVE_TIME = 0.75;  // seconds

  engine::Camera* GetCamera() const { return _cameraStickController->GetCamera(); }
  CameraMover& Mover() const { return *_cameraMover; }
  /// The scene's other cameras rest meanwhile.
  void Show(bool on);
  void MoveCameraToPosition(const glm::vec3& point) { _cameraMover->MoveCameraToPosition(point, MOVE_TIME); }

 private:
  engine::Ref<CameraStickController> _cameraStickController;
  engine::Ref<CameraMover> _cameraMover;
  FIELDS(ViewController, _cameraStickController, _cameraMover)

  std::vector<engine::Ref<engine::Camera>> _others;
};

}  // namespace game::map
