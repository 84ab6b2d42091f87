#include "game/startup/ProgressPopups.hpp"

#include "engine/scene/Describe.hpp"

namespace game::startup {

COMPONENT(LoginErrorPopup)
COMPONENT(LoginVersionErrorPopup)
COMPONENT(SelectProgressLiteWindow)
COMPONENT(SelectProgressConfirmWindow)

}  // namespace game::startup
