#include "game/story/BunkerBaseView.hpp"

#include "engine/scene/Describe.hpp"

namespace game::story {

COMPONENT(BunkerBaseView)
COMPONENT(Bunker1View)

}  // namespace game::story
