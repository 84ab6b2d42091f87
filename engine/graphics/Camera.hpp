// Where the scene is seen from. Screen points are pixels from the bottom left; their depth is metres ahead. A
// point behind the camera comes out mirrored, with a negative depth.
#pragma once

#include <glm/gtc/quaternion.hpp>

#include "engine/graphics/Picture.hpp"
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
  glm::vec2 Pixels() const;  // the size of what it draws into

  /// Draws once into a picture of this size.
  Picture Take(int width, int height);
  /// From now on it draws into a sprite instead of the screen; 0 x 0 takes that back.
  SpriteRef DrawInto(int width, int height);

  glm::quat Facing() const;  // its rotation as it draws, with the tremor
  glm::mat4 View() const;
  glm::mat4 Projection() const { return Projection(Pixels()); }
  glm::mat4 Projection(const glm::vec2& pixels) const;               // for a picture of another size
  const class FrameBuffer* Target() const { return _target.get(); }  // none is the screen

  float FieldOfView = 60, Near = 0.1f, Far = 1000;  // degrees from bottom to top
  float Height = 0;                                 // above 0: no perspective, this many metres high
  int Order = 0;                                    // later ones draw over earlier ones
  LayerMask Layers = LayerMask::All();
  bool Clear = true;             // paint the sky first; else a sprite stays empty where nothing stands
  Color Background{0, 0, 0, 0};  // with alpha: instead of the sky
  glm::vec3 Tremor{0};           // degrees by which it draws turned, while aiming stays exact

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  std::shared_ptr<FrameBuffer> _target;

  FIELDS(Camera, FieldOfView, Near, Far, Height, Order, Layers, Clear, Background, Tremor)
};

}  // namespace engine
