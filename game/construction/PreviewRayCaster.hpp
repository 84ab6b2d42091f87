#pragma once

#include <optional>

#include "engine/container/Bound.hpp"
#include "engine/graphics/Camera.hpp"
#include "game/construction/NewBuildSettings.hpp"
#include "game/player/Movement.hpp"

namespace game::construction {

/// Finds the point at which the player aims, on the storey that he looks at.
class PreviewRayCaster {
 public:
  /// None when the view doesn't meet the storey.
  std::optional<glm::vec3> Cast();
  /// The grid of pieces of this size, on the storey at or below the position.
  glm::vec3 Floor(const glm::vec3& position, const glm::vec3& size) const;
  /// Where somebody stands whose eyes are there; climbing on a chest leads to no other storey.
  glm::vec3 Feet(const glm::vec3& eyes) const;

  glm::vec3 GetPlayerPosition();
  engine::Camera* GetCamera() const { return engine::Camera::Main(); }

 private:
  const NewBuildSettings& _settings = engine::Bound();
  engine::Ref<player::Movement> _player;
};

}  // namespace game::construction
