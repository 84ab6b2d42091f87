#include "game/quests/Interactable.hpp"

#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/items/DragItemCell.hpp"
#include "game/quests/InteractableInterface.hpp"

namespace game::quests {

COMPONENT(InteractableComponent)
COMPONENT(InteractableSelecterInventory)
COMPONENT(InteractableComponentBelt)
COMPONENT(InteractableComponentInventory)
COMPONENT(InteractableComponentStationInput)
COMPONENT(InteractableComponentStationOutput)
COMPONENT(FlyingFingerComponent)

void IInteractableComponent::OnEnabled() {
  if (auto* const all = *InteractableInterface::InteractableManager::Instance) all->Update();
}
void IInteractableComponent::OnDisabled() { IInteractableComponent::OnEnabled(); }

std::string IInteractableComponent::Path() const {
  const auto* const window = Owner().FindAbove<InteractableWindow>();
  return window ? window->WindowPath() : "";
}

void IInteractableComponent::Press(const std::string& uid) const {
  if (auto* const all = *InteractableInterface::InteractableManager::Instance) all->Press({Path(), uid});
}

void InteractableComponent::SetComponentUid(const std::string& uid) {
  if (std::exchange(_uid, uid) != uid && *InteractableManager::Instance)
    (*InteractableManager::Instance)->ChangeInteractableUid();
}

void InteractableComponent::OnEnabled() {
  IInteractableComponent::OnEnabled();
  if (*InteractableManager::Instance) (*InteractableManager::Instance)->EnableInteractable(*this);
}
void InteractableComponent::OnDisabled() {
  IInteractableComponent::OnDisabled();
  if (*InteractableManager::Instance) (*InteractableManager::Instance)->DisableInteractable(*this);
}

void InteractableSelecterInventory::Hide() {
  engine::StopTweens(*this);
  Owner().SetActive(false);
}

void InteractableSelecterInventory::Show(engine::Object& from, engine::Object* to) {
  Hide();
  _from = from;
  _to = to;
  _finger->SetActive(to != nullptr);
  Owner().MoveToLast();
  Owner().SetActive(true);
  Run(Move());
}

engine::Routine InteractableSelecterInventory::Move() {
  constexpr double kWay = 2;  // seconds
  while (_from) {
    co_await engine::EndOfFrame{};  // by then the layout has placed the cells
    Owner().SetPosition(_from->Position());
    if (_to) {
      engine::Tween(*this).Move(_to->Position(), kWay).Ease(engine::Easing::InOutCubic);
      co_await engine::Seconds{kWay};
    }
    co_await engine::NextFrame{};
  }
}

void InteractableComponentInventory::Select(const std::string&) {
  if (!_target) return;
  engine::LogInfo("[InteractableSelecteInventory] Select");
  Owner().Find<items::UIDragItemCell>()->ListenEndDrag([this] { OnStart(); },
                                                       [this](const engine::Object& taker) {
                                                         if (_target && taker.Parent() == _target->Parent())
                                                           Click();
                                                       });
  _selecter->Drag(Owner(), *_target);
}

void InteractableComponentInventory::Deselect() {
  engine::LogInfo("[InteractableSelecteInventory] Deselect");
  Owner().Find<items::UIDragItemCell>()->UnlistenEndDrag();
  _selecter->Hide();
}

void InteractableComponentStationInput::Select(const std::string&) {
  const std::string item = _uid.substr(_uid.starts_with("Input") ? 5 : 0);
  _from = (*InteractableInterface::InteractableManager::Instance)
              ->GetComponentTransform(Path(), "Backpack." + item);
  if (!_from) return;
  _from->Find<items::UIDragItemCell>()->ListenEndDrag(nullptr, [this](const engine::Object& taker) {
    if (&taker == &Owner()) Press(_uid);
  });
  _selecter->Drag(*_from, Owner());
}

void InteractableComponentStationInput::Deselect() {
  engine::LogInfo("[InteractableComponentStationInput] Deselect");
  if (_from) _from->Find<items::UIDragItemCell>()->UnlistenEndDrag();
  _selecter->Hide();
}

void InteractableComponentStationOutput::Select(const std::string&) {
  auto& cell = *Owner().Find<items::UIDragItemCell>();
  cell.ListenSet([this, &cell] {
    cell.UnlistenSet();
    Click();
  });
  _selecter->Encircle(Owner());
}

void InteractableComponentStationOutput::Deselect() {
  engine::LogInfo("[InteractableComponentStationOutput] Deselect");
  Owner().Find<items::UIDragItemCell>()->UnlistenSet();
  _selecter->Hide();
}

}  // namespace game::quests
