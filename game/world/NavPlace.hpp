#pragma once

#include "engine/physics/Collider.hpp"
#include "engine/scene/Object.hpp"

namespace game::world {

/// Where those who live on an island can go: in the box on its object or, without one, wherever there is
/// land.
class NavPlace : public engine::Component {
 public:
  std::string LoadName;  // of a stored map of its ways

  engine::Box Area() const;  // in the world
  FIELDS(NavPlace, LoadName)
};

}  // namespace game::world
