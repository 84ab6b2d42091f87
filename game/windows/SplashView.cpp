#include "game/windows/SplashView.hpp"

#include "engine/scene/Describe.hpp"

namespace game::windows {

COMPONENT(SplashView)

}  // namespace game::windows
