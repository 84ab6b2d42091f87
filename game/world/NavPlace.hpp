#pragma once

#include "engine/physics/Collider.hpp"
#include "engine/scene/Object.hpp"

namespace game::world {

/// Where an island can be walked on: the box on its object.
class NavPlace : public engine::Component {
 public:
  std::string LoadName;  // of a stored map of its ways

  engine::BoxCollider* GetCollider() const { return Owner().Find<engine::BoxCollider>(); }
  // In the world.
  glm::vec3 GetCenter() const { return GetCollider()->Bounds().center; }
  glm::vec3 GetSize() const { return GetCollider()->Bounds().half * 2.f; }
  FIELDS(NavPlace, LoadName)
};

}  // namespace game::world
