#pragma once

#include "engine/physics/Collider.hpp"
#include "engine/scene/Object.hpp"

namespace game::world {

/// The area in which enemies can walk on an island: the `BoxCollider` of the same object or, without one, a
/// box around all land.
class NavPlace : public engine::Component {
 public:
  std::string LoadName;    // file with the navigation mesh; "": the mesh is computed
  float CellSize = 0.15f;  // of the navigation mesh, in metres

  virtual engine::Box Area() const;  // in the world
  FIELDS(NavPlace, LoadName, CellSize)
};

/// A single model on which all enemies of an island walk. No template has this component yet.
class MeshBase : public NavPlace {
 public:
  MeshBase() { CellSize = 0.35f; }
  glm::vec3 GetSize() const;
  engine::Box Area() const override;
  FIELDS_AFTER(NavPlace, MeshBase)
};

}  // namespace game::world
