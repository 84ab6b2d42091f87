#include "game/world/InteractionObjectComponent.hpp"

#include "engine/scene/Describe.hpp"

namespace game::world {

COMPONENT(InteractionObjectComponent)

void InteractionObjectComponent::Inject(InteractionEnable* enable, InteractionSignal* signal) {
  if (_interactionEnable) _interactionEnable->Leave(this, &InteractionObjectComponent::OnEnableComponent);
  _interactionEnable = enable;
  _interactionSignal = signal;
  if (enable && !_enableOnStart) enable->Listen(this, &InteractionObjectComponent::OnEnableComponent);
}

void InteractionObjectComponent::OnEnableComponent(std::string uid) {
  if (uid == Uid) Born();
}

void InteractionObjectComponent::Born() {
  Tell(InteractionAction::IWasBorn);
  DoEvent(0);
}

void InteractionObjectComponent::OnTriggerEnter(engine::Collider& other) {
  if (other.Owner().Tag() == "Player") Tell(InteractionAction::CameToArea);
}

void InteractionObjectComponent::Tell(InteractionAction action) {
  if (_interactionSignal) _interactionSignal->Fire(*this, action);
}

void InteractionObjectComponent::ClearRepeats() {
  _step = 0;
  _repeatsInSteps.clear();
}

void InteractionObjectComponent::IncStep() {
  if (_repeatsInSteps.empty()) return;
  DoEvent(_step + 1);
  if (_step < static_cast<int>(_repeatsInSteps.size()) && --_repeatsInSteps[_step] < 1) ++_step;
}

void InteractionObjectComponent::DoEvent(int step) {
  const auto event = std::ranges::find(_events, step, &StepEvent::Step);
  if (event == _events.end()) return;
  for (const auto& object : event->Hide)
    if (object) object->SetActive(false);
  for (const auto& object : event->Show)
    if (object) object->SetActive(true);
  for (const StepEvent::Operation& call : event->Calls)
    if (call.On) call.On->Call(call.Do);
}

void InteractionObjectComponent::SetMarkerToClickCatcher(const engine::Component& marker) {
  if (_clickCatcher) _clickCatcher->RegisterMarker(marker);
}

void InteractionObjectComponent::End() {
  if (_clickCatcher) _clickCatcher->Destroy();
  auto* const area = Owner().Find<engine::Collider>();
  if (area && area->IsTrigger()) area->Destroy();  // would catch the presses on things behind it
  Destroy();
}

}  // namespace game::world
