#include "game/world/Rain.hpp"

#include "engine/scene/Describe.hpp"

namespace game::world {

void Rain::SetIntensivity(float intensivity) {
  _inner->Rate = intensivity * MAX_INNER;
  _outer->Rate = intensivity * MAX_OUTER;
}

COMPONENT(Rain)

}  // namespace game::world
