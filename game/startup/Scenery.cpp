// Sets the light and air where no time of day changes them, such as in the main menu.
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
