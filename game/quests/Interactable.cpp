#include "game/quests/Interactable.hpp"

#include "engine/scene/Describe.hpp"
#include "game/quests/QuestPointers.hpp"

namespace game::quests {

COMPONENT(InteractableComponent)
COMPONENT(InteractableComponentInventory)
COMPONENT(FlyingFingerComponent)

void InteractableComponent::SetComponentUid(const std::string& uid) {
  if (std::exchange(_uid, uid) != uid && *InteractableManager::Instance)
    (*InteractableManager::Instance)->ChangeInteractableUid();
}

void InteractableComponent::OnEnabled() {
  if (*InteractableManager::Instance) (*InteractableManager::Instance)->EnableInteractable(*this);
}
void InteractableComponent::OnDisabled() {
  if (*InteractableManager::Instance) (*InteractableManager::Instance)->DisableInteractable(*this);
}

}  // namespace game::quests
