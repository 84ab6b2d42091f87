#include "game/progression/SkillsButton.hpp"

#include "engine/scene/Describe.hpp"

namespace game::progression {

COMPONENT(SkillsButton)

}  // namespace game::progression
