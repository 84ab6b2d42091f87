#pragma once

#include "engine/physics/Collider.hpp"
#include "engine/scene/Object.hpp"

namespace game::world {

/// Where those who live on an island can go: in the box on its object or, without one, wherever there is
/// land.
class NavPlace : public engine::Component {
 public:
  std::string LoadName;    // of a stored map of its ways
  float CellSize = 0.15f;  // how closely the ground is looked at, in metres

  virtual engine::Box Area() const;  // in the world
  FIELDS(NavPlace, LoadName, CellSize)
};

/// On the one model that is all they walk on, which need not be looked at so closely.
class MeshBase : public NavPlace {
 public:
  MeshBase() { CellSize = 0.35f; }
  glm::vec3 GetSize() const;
  engine::Box Area() const override;
  FIELDS_AFTER(NavPlace, MeshBase)
};

}  // namespace game::world
