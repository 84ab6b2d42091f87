// A box with things in it.
#pragma once

#include "engine/scene/Component.hpp"

namespace game::world {

class DropContainerComponent : public engine::Component {
 public:
  std::string Uid;  // whose loot it holds
  FIELDS(DropContainerComponent, Uid)
};

}  // namespace game::world
