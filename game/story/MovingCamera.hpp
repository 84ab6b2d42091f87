#pragma once

#include "engine/graphics/Camera.hpp"
#include "game/ui/Action.hpp"

namespace game::story {

/// A point on a camera's way, with the direction in which the camera looks.
class MovingCameraPoint : public engine::Component {
 public:
  float DestinationTime = 0;  // seconds from the point before; 0 is a cut
  FIELDS(MovingCameraPoint, DestinationTime)
};

struct IMovingCamera {
  using Points = std::vector<engine::Ref<MovingCameraPoint>>;

  virtual ~IMovingCamera() = default;
  /// Moves the camera from where it is through all the points.
  virtual void Show(engine::Camera& camera, const Points& points, ui::Action onEnd) = 0;
};

class MovingCameraManager : public IMovingCamera {
 public:
  void Show(engine::Camera& camera, const Points& points, ui::Action onEnd) override;
};

}  // namespace game::story
