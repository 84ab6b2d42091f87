#include "game/stations/UICraftStudiedInfoPanel.hpp"

#include "engine/base/Text.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/quests/Interactable.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::stations {

COMPONENT(CraftStudiedCraftSubPanel)
COMPONENT(SkinViewInCraft)
COMPONENT(UICraftShowRecipePanel)
COMPONENT(UICraftStudiedInfoPanel)

using ui::SceneObjectHelpers;

void CraftStudiedCraftSubPanel::SetCraft(const items::Recipe& recipe, const items::StackContainer& container,
                                         bool alreadyHave, bool isFree) {
  bool isEnough = true;
  for (size_t index = 0; index < _slots.size(); ++index) {
    const core::Ingredient* const each =
        !isFree && index < recipe.Ingredients.size() ? &recipe.Ingredients[index] : nullptr;
    const bool isShown = each && each->Item && !each->Thing.Is("Dublon");
    SceneObjectHelpers::SetActive(_slots[index], isShown);
    if (!isShown) continue;
    const int count = container.Count(each->Thing);
    _slots[index]->Set(*each->Item, each->Amount, false, count);
    isEnough &= count >= each->Amount;
  }
  SceneObjectHelpers::SetActive(_header, !isFree);
  SceneObjectHelpers::SetActive(_buttonCraftDisbaled, alreadyHave);
  SceneObjectHelpers::SetActive(_alreadyHave, alreadyHave);
  for (const auto& text : _make) text->SetActive(recipe.Kind == items::RecipeClass::Items);
  for (const auto& text : _build) text->SetActive(recipe.Kind != items::RecipeClass::Items);
  _buttonCraftEnabled->Set(isEnough);
  _canCraft = !alreadyHave;
  CraftButtonEnable(true);
}

void CraftStudiedCraftSubPanel::DisableButtons() {
  _canCraft = false;
  CraftButtonEnable(true);
  SceneObjectHelpers::Deactivate(_buttonCraftDisbaled);
  SceneObjectHelpers::Deactivate(_alreadyHave);
}

void CraftStudiedCraftSubPanel::CraftButtonEnable(bool isEnable) {
  SceneObjectHelpers::SetActive(_buttonCraftEnabled, isEnable && _canCraft);
}

void CraftStudiedCraftSubPanel::ShowCooldown(double seconds) {
  auto& group = *_buttonCraftEnabled->Owner().Find<engine::Group>();
  group.Alpha = 0.3f;
  ui::UISupport::DoAlpha(group, 1, seconds).Ease(engine::Easing::InExpo);
}

void SkinViewInCraft::SetSkins(const std::vector<ui::SpriteColor>& icons,
                               const std::function<void(int)>& onClick) {
  Unlisten();
  Owner().SetActive(!icons.empty());
  _count = static_cast<int>(icons.size());
  _selected = -1;
  for (size_t index = 0; index < _cells.size(); ++index) {
    SceneObjectHelpers::SetActive(_cells[index], index < icons.size());
    if (index >= icons.size()) continue;
    engine::Image& icon = *_cells[index]->Owner().Child("Icon")->Find<engine::Image>();
    icon.SetSprite(icons[index].Sprite);
    icon.Color = icons[index].Color;
    if (!_scrollToObject) ListenTo(_cells[index], onClick, static_cast<int>(index));
  }
  if (_scrollToObject && _count > 0) ListenStrip(onClick);
}

void SkinViewInCraft::ListenStrip(const std::function<void(int)>& onClick) {
  const auto step = [this](int way) { _scrollToObject->ScrollTo(_scrollToObject->Selected() + way); };
  ListenTo(_right, step, 1);
  ListenTo(_left, step, -1);
  ListenTo(_scrollToObject, [this, onClick](int index) {
    ShowRightLeftButtons(index + 1 < _count, index > 0);
    if (std::exchange(_selected, index) != index) onClick(index);
  });
  _scrollToObject->Owner().Find<ui::MyScrollRect>()->ListenBeginDrag(
      [this] { ShowRightLeftButtons(false, false); });
}

void SkinViewInCraft::ShowRightLeftButtons(bool right, bool left) {
  SceneObjectHelpers::SetActive(_right, right);
  SceneObjectHelpers::SetActive(_left, left);
}

void SkinViewInCraft::Select(int index) {
  const bool isFilledAnew = std::exchange(_selected, index) < 0;  // `SetSkins` doesn't scroll back
  if (_scrollToObject) {
    if (isFilledAnew || _scrollToObject->Selected() != index) _scrollToObject->ScrollTo(index);
    return ShowRightLeftButtons(index + 1 < _count, index > 0);
  }
  for (size_t cell = 0; cell < _cells.size(); ++cell)
    _cells[cell]->Owner().Child("Selected")->SetActive(static_cast<int>(cell) == index);
}

void SkinViewInCraft::SetPurchasedState(const std::vector<bool>& flags) {
  for (size_t cell = 0; cell < _cells.size(); ++cell)
    _cells[cell]->Owner().Child("Lock")->SetActive(cell > 0 && cell <= flags.size() && !flags[cell - 1]);
}

void UICraftShowRecipePanel::Listen(const Actions& actions) {
  Unlisten();
  ListenTo(_craft->Button(), actions.Craft);
  ListenTo(_openInMainGame, actions.Unblock);
  ListenTo(_craftForDublons, actions.CraftForDublons);
  ListenTo(_skinBuyButton, actions.BuySkin);
  ListenTo(_newNotEnoughLevel, actions.Required);
}

void UICraftShowRecipePanel::Set(const std::string& header, const std::string& description,
                                 const items::Recipe& recipe) {
  _header->SetText(engine::Upper(header));
  _description->SetText(description);
  const int amount = recipe.Result.Amount;
  if (recipe.Result.Item) _resultSlot->Set(*recipe.Result.Item, amount == 1 ? 0 : amount, false, -1);
  if (recipe.Type == "Decorative")
    _effectsInCraft->Set(recipe.Result.Thing.Uid);
  else
    _effectsInCraft->DisableAllEffects();
  _recipe = &recipe;
  _craft->Button()->Owner().Find<quests::InteractableComponent>()->SetComponentUid("Make." + recipe.Uid);
}

void UICraftShowRecipePanel::ShowBlock(const engine::Component* block) {
  for (const engine::Component* const each : std::initializer_list<const engine::Component*>{
           _craft, _craftForDublons, _openInMainGame, _newNotEnoughLevel, _yellowStripes, _inventoryFull})
    SceneObjectHelpers::SetActive(each, each == block);
}

void UICraftShowRecipePanel::SetCraft(const items::StackContainer& container, bool alreadyHave, bool isFree) {
  ShowBlock(_craft);
  _craft->SetCraft(*_recipe, container, alreadyHave, isFree);
}

void UICraftShowRecipePanel::ShowPrice(const engine::Ref<ui::ButtonWithCost>& button, int cost) {
  ShowBlock(button);
  button->SetType(cost > 0 ? ui::CostType::Dublon : ui::CostType::Free, cost);
}

void UICraftShowRecipePanel::SetNotEnoughLevel(const std::string& text,
                                               const items::StackContainer& container, bool isButton) {
  SetCraft(container, false, false);
  _craft->DisableButtons();
  SceneObjectHelpers::Activate(_newNotEnoughLevel);
  _newNotEnoughLevel->Owner().Find<engine::Image>()->Color.a = isButton ? 1 : 0;
  _newNotEnoughLevel->Owner().Child("Icon")->SetActive(isButton);
  _newNotEnoughLevel->Owner().Child("Label")->Find<engine::Label>()->SetText(text);
}

void UICraftShowRecipePanel::SetYellowStripes(const std::string& text) {
  ShowBlock(_yellowStripes);
  _yellowStripes->SetText(text);
}

void UICraftShowRecipePanel::ShowInventoryFull() {
  SceneObjectHelpers::Deactivate(_craftForDublons);
  SceneObjectHelpers::Activate(_inventoryFull);
  _inventoryFull->SetTrigger("Show");
}

void UICraftShowRecipePanel::SetFakeDescription(const std::string& text) {
  SceneObjectHelpers::SetActive(_fakeDescription, !text.empty());
  _fakeDescription->SetText(text);
}

void UICraftShowRecipePanel::SetSkins(const std::vector<ui::SpriteColor>& icons,
                                      const std::function<void(int)>& onClick) {
  SceneObjectHelpers::SetActive(_resultSlot, icons.empty());
  _skinView->SetSkins(icons, onClick);
}

void UICraftShowRecipePanel::EnableSkinBuyButton(bool isEnable, int cost) {
  const bool isShown = isEnable && !_yellowStripes->Owner().IsActiveItself();
  SceneObjectHelpers::SetActive(_skinBuyButton, isShown);
  if (isShown) _skinBuyButton->SetType(ui::CostType::Dublon, cost);
  _craft->CraftButtonEnable(!isShown);
}

void UICraftStudiedInfoPanel::Show(bool recipe) {
  SceneObjectHelpers::ShowEither(&_showRecipePanel->Owner(), _chooseRecipePanel, recipe);
}

engine::Object& UICraftStudiedInfoPanel::GetShopInCraft(bool isOpen) {
  SceneObjectHelpers::ShowEither(_shopInCraft, _oldPanel, isOpen);
  return *_shopInCraft;
}

UICraftShowRecipePanel& UICraftStudiedInfoPanel::ShowRecipe() {
  Show(true);
  return *_showRecipePanel;
}

void UICraftStudiedInfoPanel::Unlisten() {
  AbstractPanel::Unlisten();
  _showRecipePanel->Unlisten();
}

}  // namespace game::stations
