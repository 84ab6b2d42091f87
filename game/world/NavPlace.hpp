#pragma once

#include "engine/graphics/Model.hpp"
#include "engine/scene/Object.hpp"

namespace game::world {

/// Where an island can be walked on: the box on its object, or all of it without one.
class NavPlace : public engine::Component {
 public:
  std::string LoadName;  // of a stored map of its ways

  // In the world.
  glm::vec3 GetCenter() const { return GetArea().center; }
  glm::vec3 GetSize() const { return GetArea().half * 2.f; }
  FIELDS(NavPlace, LoadName)

 private:
  engine::Box GetArea() const {
    const auto* const box = Owner().Find<engine::BoxCollider>();
    return box ? box->Bounds() : engine::BoundsOf(Owner());
  }
};

}  // namespace game::world
