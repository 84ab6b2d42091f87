#include "game/player/PickableComponent.hpp"

#include "engine/base/Log.hpp"
#include "engine/physics/Collider.hpp"
#include "engine/scene/Describe.hpp"

namespace game::player {

COMPONENT(PickableComponent)
COMPONENT(BunkerPickableComponent)

bool PickableComponent::IsSpecial() const {
  return Kind == items::TypeGeneratedItems::Special || Kind == items::TypeGeneratedItems::Special2;
}

void PickableComponent::Enable() {
  Owner().SetActive(true);
  if (auto* collider = Owner().Find<engine::Collider>()) collider->SetEnabled(true);
}

void PickableComponent::Disable() {
  if (auto* collider = Owner().Find<engine::Collider>()) collider->SetEnabled(false);
}

void PickableComponent::Destroy() {
  if (!Uid().empty()) Owner().SetActive(false);
}

void PickableComponent::OnDisabled() { std::exchange(ActionOnDisable, {}).Call(); }

void BunkerPickableComponent::Inject(core::GetPickable& getPickable) {
  Unlisten();
  _getPickable = &getPickable;
}

void BunkerPickableComponent::Listen(std::function<void(const std::string&)> onPickup) {
  Unlisten();
  _onPickup = std::move(onPickup);
  _getPickable->Listen(this, &BunkerPickableComponent::OnGetPickable);
}

void BunkerPickableComponent::Unlisten() {
  _onPickup = nullptr;
  if (_getPickable) _getPickable->Leave(this, &BunkerPickableComponent::OnGetPickable);
}

void BunkerPickableComponent::OnGetPickable(int object) {
  if (object != Owner().Id()) return;
  try {
    Click();
  } catch (const std::exception& error) {
    engine::LogException("taking " + _uid, error);
  }
}

void BunkerPickableComponent::Click() {
  const auto onPickup = std::exchange(_onPickup, nullptr);
  if (onPickup) onPickup(_uid);
  Unlisten();
}

}  // namespace game::player
