#include "game/startup/SceneLabels.hpp"

#include "engine/scene/Describe.hpp"

namespace game::startup {

COMPONENT(FoodDescriptionStatus)
COMPONENT(TestMessage)

}  // namespace game::startup
