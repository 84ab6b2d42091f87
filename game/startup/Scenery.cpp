// Light and air of a scene whose time stands still.
#include "engine/graphics/Environment.hpp"
#include "engine/scene/Describe.hpp"

namespace game::startup {

class Scenery : public engine::Component {
  void OnEnabled() override { engine::TheEnvironment() = Air; }

  engine::Environment Air;
  FIELDS(Scenery, Air)
};
COMPONENT(Scenery)

}  // namespace game::startup
