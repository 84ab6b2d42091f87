#include "game/windows/ProgressPopups.hpp"

#include "engine/scene/Describe.hpp"

namespace game::windows {

COMPONENT(LoginErrorPopup)
COMPONENT(LoginVersionErrorPopup)
COMPONENT(SelectProgressLiteWindow)
COMPONENT(SelectProgressConfirmWindow)

}  // namespace game::windows
