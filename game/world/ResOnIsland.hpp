// Marks what can be gathered: trees, plants, ore.
#pragma once

#include "engine/container/Signal.hpp"
#include "engine/scene/Component.hpp"

namespace game::world {

class ResOnIslandComponentMarker : public engine::Component {
 public:
  std::string Type;       // its row in the table of resources, such as "Tree"
  bool Disabled = false;  // can't be gathered now
  FIELDS(ResOnIslandComponentMarker, Type, Disabled)
};

struct GatherIt : engine::Signal<engine::Object&> {};    // the player has come to gather the object
struct PickaxeHit : engine::Signal<engine::Object&> {};  // a tool or a hand has hit the object

}  // namespace game::world
