// Where the scene is seen from. Screen points are pixels from the bottom left; their depth is metres ahead. A
// point behind the camera has a negative depth and, with perspective, is mirrored.
#pragma once

#include <glm/gtc/quaternion.hpp>

#include "engine/graphics/Bitmap.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Layers.hpp"

namespace engine {

class Camera : public Component {
 public:
  /// The first running camera on an object tagged "MainCamera", or none.
  static Camera* Main();
  /// All running cameras in the order in which they draw.
  static std::vector<Camera*> Running();

  glm::vec3 ToScreen(const glm::vec3& worldPoint) const;
  glm::vec3 ToWorld(const glm::vec3& screenPoint) const;
  physics::Ray ToRay(const glm::vec2& screenPoint) const;
  physics::Ray CenterRay() const;
  glm::vec2 Pixels() const;  // size of the screen or sprite that the camera draws into

  /// Draws one picture of this size.
  Bitmap Take(int width, int height);
  /// From now on the camera draws into a sprite instead of the screen. 0 x 0 takes it back to the screen.
  SpriteRef DrawInto(int width, int height);

  glm::quat Facing() const;  // the rotation that the camera draws with, including Shake
  glm::mat4 View() const;
  glm::mat4 Projection() const { return Projection(Pixels()); }
  glm::mat4 Projection(const glm::vec2& pixels) const;               // for a picture of another size
  const class FrameBuffer* Target() const { return _target.get(); }  // null: the screen

  float FieldOfView = 60, Near = 0.1f, Far = 1000;  // FieldOfView in degrees from bottom to top
  float Height = 0;  // above 0: no perspective, and the view is this many metres high
  int Order = 0;     // cameras with a higher Order draw over others
  LayerMask Layers = LayerMask::All();
  bool Clear = true;             // false: draw over other cameras, or on a transparent sprite
  Color Background{0, 0, 0, 0};  // shown instead of the sky if its alpha isn't 0
  glm::vec3 Shake{0};            // degrees by which the view is turned, while rays for aiming stay exact

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  std::shared_ptr<FrameBuffer> _target;

  FIELDS(Camera, FieldOfView, Near, Far, Height, Order, Layers, Clear, Background, Shake)
};

}  // namespace engine
