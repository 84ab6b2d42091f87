#include "game/quests/Interactable.hpp"

#include "engine/scene/Describe.hpp"

namespace game::quests {

COMPONENT(InteractableComponent)
COMPONENT(InteractableComponentInventory)
COMPONENT(FlyingFingerComponent)

}  // namespace game::quests
