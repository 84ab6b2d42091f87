#include "game/stations/StationSlots.hpp"

#include "engine/base/Text.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"
#include "game/ui/Translation.hpp"

namespace game::stations {

COMPONENT(UIBonfireProgressSlot)
COMPONENT(UIBonfireProgressContainerDisplay)
COMPONENT(UIBonfireResultSlot)
COMPONENT(UIBonfireResultDisplay)

void UIBonfireProgressSlot::Listen(ui::Action onBuy, ui::Action onTake, ui::Action onSpeedUp,
                                   ui::Action onFirstBuy) {
  _buy->Listen(std::move(onBuy));
  _cancel->Listen(onTake);
  _take->Listen(std::move(onTake));
  _speedUp->Listen(std::move(onSpeedUp));
  _firstBuy->Listen(std::move(onFirstBuy));
}

void UIBonfireProgressSlot::Unlisten() {
  for (const auto& button : {_take, _cancel, _buy, _speedUp, _firstBuy}) button->Unlisten();
}

void UIBonfireProgressSlot::SetState(CellState state) {
  const bool isReady = state == CellState::Ready, isLocked = state == CellState::Locked,
             isInProgress = state == CellState::Producing, isQueued = state == CellState::Queued;
  ui::SceneObjectHelpers::ShowEither(&_readyBackground->Owner(), &_background->Owner(), isReady);
  ui::SceneObjectHelpers::SetActive(_colorBackground, isInProgress);
  ui::SceneObjectHelpers::SetActive(_lock, isLocked);
  ui::SceneObjectHelpers::SetActive(_free, state == CellState::Empty);
  ui::SceneObjectHelpers::SetActive(_timer, isInProgress);
  ui::SceneObjectHelpers::Deactivate(_firstBuy);
  ui::SceneObjectHelpers::Deactivate(_hintView);
  ui::SceneObjectHelpers::SetActive(_buy, isLocked);
  ui::SceneObjectHelpers::SetActive(_take, isReady);
  ui::SceneObjectHelpers::SetActive(_cancel, isQueued);
  _image->Color.a = isQueued ? 0.5f : 1;
  ui::SceneObjectHelpers::SetActive(_speedUp, isInProgress);
  _image->TakesPointer = isReady;
}

void UIBonfireProgressSlot::SetItem(const items::Item& item, const std::string& buttonText, int count) {
  ui::SceneObjectHelpers::Activate(_image);
  ui::SceneObjectHelpers::Activate(_count);
  _buttonText->SetText(buttonText);
  _interactableTake->SetComponentUid("CraftUpgradable.Output." + item.GetUid());
  _interactableSpeedUp->SetComponentUid("CraftUpgradable.SpeedUp." + item.GetUid());
  ui::UISupport::SetSprite(_image, item.Icon);
  _count->SetText(std::to_string(count));
  ui::UISupport::SetSprite(_colorBackground, item.BackgroundIcon);
}

void UIBonfireProgressSlot::SetStationNameForInteractable(const std::string& name) {
  _interactableTake->SetComponentUid("Station." + name + ".Take");
}

void UIBonfireProgressSlot::ResetItem() {
  ui::SceneObjectHelpers::Deactivate(_count);
  ui::SceneObjectHelpers::Deactivate(_image);
}

void UIBonfireProgressSlot::SetTimer(int seconds) {
  constexpr int kHour = 60 * 60, kDay = 24 * kHour;
  _timer->SetText(engine::Format("{0:00}:{1:00}", seconds % kDay / 60, seconds % 60));
}

void UIBonfireProgressSlot::SetCostBuy(int buyCost, bool firstBuy) {
  if (!_buy || !_firstBuy || !(_buy->Owner().IsActiveItself() || _firstBuy->Owner().IsActiveItself())) return;
  ui::SceneObjectHelpers::ShowEither(&_firstBuy->Owner(), &_buy->Owner(), firstBuy);
  ui::SceneObjectHelpers::SetActive(_background, !firstBuy);
  if (firstBuy) return;
  if (auto* const price = _buy->Owner().FindBelow<engine::Label>()) price->SetText(std::to_string(buyCost));
}

void UIBonfireProgressSlot::EnableHint(bool on) {
  ui::SceneObjectHelpers::ShowEither(_hintView, &_firstBuy->Owner(), on);
}

void UIBonfireProgressSlot::SetDublonIcon(bool cond) {
  _speedUpCost->SetEnabled(cond);
  _speedUpDublon->SetEnabled(cond);
  _speedUpText->SetEnabled(!cond);
}

void UIBonfireProgressSlot::SetLesson(bool isFree) {
  _interactableSpeedUp->SetEnabled(isFree);
  _speedUpText->Owner().Find<ui::Translation>()->Set("Buttons", isFree ? "SpeedUpFree" : "SpeedUp");
}

void UIBonfireProgressSlot::SetCostSpeedup(int cost) { _speedUpCost->SetText(std::to_string(cost)); }

void UIBonfireProgressSlot::SetBlink(bool cond) {
  if (_animator->GetBool("Blink") != cond) _animator->SetBool("Blink", cond);
}

void UIBonfireProgressSlot::ShowHint(const std::string& text, const std::string& icon) {
  if (_hintText) _hintText->SetText(text);
  ui::UISupport::SetSprite(_hintIcon, icon);
  if (_hintAnimator) _hintAnimator->SetTrigger("Show");
}

void UIBonfireProgressSlot::ShowInventoryFull() {
  ui::SceneObjectHelpers::Activate(_inventoryFull);
  _inventoryFull->SetTrigger("Show");
}

UIBonfireProgressSlot* UIBonfireProgressContainerDisplay::At(int index) const {
  return index >= 0 && index < static_cast<int>(_slots.size()) ? _slots[index].Get() : nullptr;
}

void UIBonfireProgressContainerDisplay::Listen(const OnSlot& onBuy, const OnSlot& onTake,
                                               const OnSlot& onSpeedUp, const OnSlot& onFirstBuy) {
  for (int index = 0; index < static_cast<int>(_slots.size()); ++index) {
    const auto with = [=](const OnSlot& handler) { return [=] { ui::Do(handler, index); }; };
    _slots[index]->Listen(with(onBuy), with(onTake), with(onSpeedUp), with(onFirstBuy));
  }
}
void UIBonfireProgressContainerDisplay::Unlisten() {
  for (const auto& slot : _slots) slot->Unlisten();
}
void UIBonfireProgressContainerDisplay::SetCostBuyCells(int buyCost, bool firstBuy) {
  for (const auto& slot : _slots) slot->SetCostBuy(buyCost, firstBuy);
}
void UIBonfireProgressContainerDisplay::SetDublonIcon(bool cond) {
  for (const auto& slot : _slots) slot->SetDublonIcon(cond);
}

void UIBonfireProgressContainerDisplay::SetSlot(int index, CellState state) {
  if (auto* const slot = At(index)) slot->SetState(state);
}
void UIBonfireProgressContainerDisplay::EnableHint(int index, bool on) {
  if (auto* const slot = At(index)) slot->EnableHint(on);
}
void UIBonfireProgressContainerDisplay::SetCostSpeedUp(int index, int cost) {
  if (auto* const slot = At(index)) slot->SetCostSpeedup(cost);
}
void UIBonfireProgressContainerDisplay::SetItem(int index, const items::Item* item, int count,
                                                const std::string& buttonText) {
  auto* const slot = At(index);
  if (slot && item) slot->SetItem(*item, buttonText, count);
}
void UIBonfireProgressContainerDisplay::SetStationNameForInteractable(int index, const std::string& name) {
  if (auto* const slot = At(index)) slot->SetStationNameForInteractable(name);
}
void UIBonfireProgressContainerDisplay::ResetItem(int index) {
  if (auto* const slot = At(index)) slot->ResetItem();
}
void UIBonfireProgressContainerDisplay::SetLesson(int index, bool isFree) {
  if (auto* const slot = At(index)) slot->SetLesson(isFree);
}
void UIBonfireProgressContainerDisplay::SetTimer(int index, int seconds) {
  if (auto* const slot = At(index)) slot->SetTimer(seconds);
}
void UIBonfireProgressContainerDisplay::SetBlink(int index, bool cond) {
  if (auto* const slot = At(index)) slot->SetBlink(cond);
}
void UIBonfireProgressContainerDisplay::ShowHint(int index, const std::string& text,
                                                 const std::string& icon) {
  if (auto* const slot = At(index)) slot->ShowHint(text, icon);
}
void UIBonfireProgressContainerDisplay::ShowInventoryFull(int index) {
  if (auto* const slot = At(index)) slot->ShowInventoryFull();
}
void UIBonfireProgressContainerDisplay::Activate(int index, bool cond) {
  ui::SceneObjectHelpers::SetActive(At(index), cond);
}

void UIBonfireResultSlot::Set(const items::Item& item, int count) {
  ui::UISupport::SetSprite(_image, item.Icon);
  ui::UISupport::SetSprite(_background, item.BackgroundIcon);
  _count->SetText(std::to_string(count));
  if (auto* const description = Owner().Find<items::ItemObjectFindDescription>()) description->SetItem(&item);
}

void UIBonfireResultDisplay::Listen(ui::Action onBack, ui::Action onCook) {
  _back->Listen(std::move(onBack));
  _cook->Listen(std::move(onCook));
}
void UIBonfireResultDisplay::Unlisten() {
  _back->Unlisten();
  _cook->Unlisten();
}

void UIBonfireResultDisplay::SetRecipe(const StationRecipe& recipe) {
  const auto show = [](UIBonfireResultSlot& slot, const std::vector<core::Ingredient>& ingredients) {
    if (!ingredients.empty() && ingredients.front().Item)
      slot.Set(*ingredients.front().Item, ingredients.front().Amount);
  };
  show(*_input, recipe.Consume);
  show(*_output, recipe.Result);
}

}  // namespace game::stations
