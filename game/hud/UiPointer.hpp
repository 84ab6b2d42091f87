#pragma once

#include "engine/app/Window.hpp"
#include "engine/graphics/Camera.hpp"

namespace game::hud {

/// Where on the screen a place of the world is, in pixels from the bottom left.
class UiPointer {
 public:
  /// z is how many metres the point lies ahead. Points behind the camera come out mirrored.
  glm::vec3 WorldToScreenPoint(const glm::vec3& position) const {
    const engine::Camera* const camera = engine::Camera::Main();
    return camera ? camera->ToScreen(position) : glm::vec3(0, 0, -1);
  }
  /// The middle of the screen.
  glm::vec3 UiPosition() const { return {glm::vec2(engine::Window::Size() / 2), 0}; }
};

}  // namespace game::hud
