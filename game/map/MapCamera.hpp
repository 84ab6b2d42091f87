// The camera that looks down on the map. The player drags it, and the game moves it to what they should see.
#pragma once

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Tween.hpp"

namespace game::map {

/// Holds the camera at the end of an arm, whose length is the zoom.
class CameraStickController : public engine::Component {
 public:
  engine::Camera* GetCamera() const { return _camera; }
  /// The camera's distance from the point at which it looks.
  float Zoom() const { return -_camera->Owner().LocalPosition().z; }
  void SetZoom(float zoom) { _camera->Owner().SetLocalPosition({0, 0, -zoom}); }

 private:
  engine::Ref<engine::Camera> _camera;
  FIELDS(CameraStickController, _camera)
};

/// Moves the point at which the camera looks. Past the edge of the map a spring pulls the point back.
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
  /// Zooms in while two fingers move apart, and out while they close. The game doesn't call it at present.
  void UpdateZoom();
  /// Limits for the point at which the camera looks, which depend on the zoom. Nothing uses them at present.
  glm::vec3 MinCoord() const { return _minCoords + BorderOf(Zoom()); }
  glm::vec3 MaxCoord() const { return _maxCoords - BorderOf(Zoom()); }

 private:
  static constexpr float SPEED_MOVE_CAMERA = 200, kNotch = 0.1f;

  void OnFrame() override;
  float GetElastic(float move, float over) const;
  glm::vec3 BorderOf(float zoom) const;

  engine::Ref<CameraStickController> _stick;
  float _lerpMove = 0.3f;    // part of the movement that each frame keeps
  float _ssmMove = 0.0005f;  // the camera stops when its squared movement is less
  float _softKoef = 0.05f, _deltaKoef = 0.015f;
  float _margin = 12;  // units beyond the outermost places of the map
  float _zoomMin = 60, _zoomMax = 130;
  // For `MinCoord` and `MaxCoord`: border for each unit of zoom, at `_zoomMin` and at `_zoomMax`.
  glm::vec3 _koefBorderNear{0}, _koefBorderFar{0};
  FIELDS(CameraMover, _stick, _lerpMove, _ssmMove, _softKoef, _deltaKoef, _margin, _zoomMin, _zoomMax,
         _koefBorderNear, _koefBorderFar)

  glm::vec3 _minCoords{0}, _maxCoords{0};
  glm::vec3 _pointToMove{0};  // last goal; during the lessons the player can't drag the camera away
  glm::vec3 _move{0}, _delta{0};
  engine::RunningTween _way;
};

class ViewController : public engine::Component {
 public:
  static constexpr double MOVE_TIME = 0.75;  // seconds

  engine::Camera* GetCamera() const { return _cameraStickController->GetCamera(); }
  CameraMover& Mover() const { return *_cameraMover; }
  /// Switches from the scene's other cameras to that of the map, or back.
  void Show(bool on);
  void MoveCameraToPosition(const glm::vec3& point) { _cameraMover->MoveCameraToPosition(point, MOVE_TIME); }

 private:
  engine::Ref<CameraStickController> _cameraStickController;
  engine::Ref<CameraMover> _cameraMover;
  FIELDS(ViewController, _cameraStickController, _cameraMover)

  std::vector<engine::Ref<engine::Camera>> _others;
};

}  // namespace game::map
