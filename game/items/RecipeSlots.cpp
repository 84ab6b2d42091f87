#include "game/items/RecipeSlots.hpp"

#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/DescriptionSources.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"

namespace game::items {

COMPONENT(UIRecipeSlot)
COMPONENT(UIRecipeUpgradableSlot)
COMPONENT(UICraftRecipeStudiedSlot)
COMPONENT(UIRecipieCell)

void UIRecipeSlot::Set(const std::string& header, const std::string& icon) {
  ui::UISupport::SetSprite(_icon, icon);
  _name->SetText(header);
}

void UIRecipeSlot::Listen(int index, std::function<void(int)> onSelect) {
  _index = index;
  _onSelect = std::move(onSelect);
}

void UIRecipeSlot::OnClick(engine::PointerEvent& event) {
  if (!event.dragging) ui::Do(_onSelect, _index);
}

void UIRecipeUpgradableSlot::Set(const std::string& header, const std::string& icon, bool isAvailable,
                                 bool isPremiumRecipe, bool isPremiumEnable, const Item* item) {
  _item = item;
  ui::UISupport::SetSprite(_icon, icon);
  _name->SetText(header);
  SetLock(!isPremiumRecipe && !isAvailable);
  _alpha->Alpha = isPremiumRecipe || isAvailable ? 1 : 0.5f;
  ui::SceneObjectHelpers::SetActive(_star, isPremiumRecipe && !isPremiumEnable);
  ui::SceneObjectHelpers::SetActive(_premium, isPremiumRecipe);
  auto* const description = Owner().Find<ItemObjectDescription>();
  if (description && item) description->SetItem(item);
}

void UIRecipeUpgradableSlot::SetLock(bool lockRecipe) {
  ui::SceneObjectHelpers::SetActive(_back, !lockRecipe);
  ui::SceneObjectHelpers::SetActive(_lockBack, lockRecipe);
  ui::SceneObjectHelpers::SetActive(_lock, lockRecipe);
  _icon->Color.a = lockRecipe ? 0.6f : 1;
  _name->Color.a = lockRecipe ? 0.5f : 1;
}

void UIRecipeUpgradableSlot::Listen(int index, std::function<void(int)> onSelect) {
  _index = index;
  _onSelect = std::move(onSelect);
}

void UIRecipeUpgradableSlot::ShowText(const std::string& anim) { _textAnimator->SetTrigger(anim); }
void UIRecipeUpgradableSlot::Flash(bool show) { ui::SceneObjectHelpers::SetActive(_selecter, show); }

void UIRecipeUpgradableSlot::OnClick(engine::PointerEvent& event) {
  if (!_onSelect || event.dragging) return;  // the list was scrolled
  ui::Do(_onSelect, _index);
  Flash(false);
}

void UICraftRecipeStudiedSlot::Set(bool isNotAvailable, bool studying, bool isHide, bool isCanBuild) {
  ui::SceneObjectHelpers::SetActive(_availableForStudy, !isNotAvailable && !studying);
  ui::SceneObjectHelpers::SetActive(_studying, studying);
  ui::SceneObjectHelpers::SetActive(_markerCanBuild, isCanBuild);
  _alpha->Alpha = isHide ? 0.5f : 1;
}

void UICraftRecipeStudiedSlot::SetLock(bool lockRecipe) {
  UIRecipeUpgradableSlot::SetLock(lockRecipe);
  ShowRedMarker(lockRecipe);
}

// The sandbox has no red marks, as nothing has to be studied there.
void UICraftRecipeStudiedSlot::ShowRedMarker(bool show) {
  ui::SceneObjectHelpers::SetActive(_redMarker, show && !core::SaveSwitches::SandboxEnabled);
}
void UICraftRecipeStudiedSlot::ShowGreenMarker(bool show) {
  ui::SceneObjectHelpers::SetActive(_greenMarker, show);
}

/// Puts the name in the middle of its row, or higher when something is told below it.
static void PlaceName(const engine::Label& name, bool isAlone) {
  name.Owner().Find<engine::Rect>()->SetAnchors({0, isAlone ? 0 : 0.5f}, {1, 1});
}

void UICraftRecipeStudiedSlot::ShowIngredients(const std::vector<core::Ingredient>& ingredients,
                                               const StackContainer* container) {
  ui::SceneObjectHelpers::Deactivate(_note);
  PlaceName(*_name, ingredients.empty());
  for (size_t index = 0; index < _ingredients.size(); ++index) {
    const core::Ingredient* const each = index < ingredients.size() ? &ingredients[index] : nullptr;
    if (each && each->Item)
      _ingredients[index]->Set(*each->Item, each->Amount, false,
                               container ? container->Count(each->Thing) : -1);
    else
      ui::SceneObjectHelpers::Deactivate(_ingredients[index]);
  }
}

void UICraftRecipeStudiedSlot::ShowNote(const std::string& text) {
  ShowIngredients({}, nullptr);
  PlaceName(*_name, false);
  _note->SetText(text);
  ui::SceneObjectHelpers::Activate(_note);
}

void UIRecipieCell::OnCreated() {
  for (const engine::Object* child : _resourceGrid->Children())
    if (auto* const image = child->Find<engine::Image>()) _resources.emplace_back(image);
  _button = Owner().Find<ui::UISimpleButton>();
}

void UIRecipieCell::Set(const stations::StationRecipe& recipe, bool canCreate) {
  if (!recipe.Result.empty()) {
    const core::Ingredient& result = recipe.Result.front();
    if (result.Item) ui::UISupport::SetSprite(_recipieIcon, result.Item->Icon);
    _recipieLable->SetText(_localization->Get(result.Thing.Uid, "Name"));
  }
  for (size_t index = 0; index < _resources.size(); ++index) {
    const Item* const item = index < recipe.Consume.size() ? recipe.Consume[index].Item : nullptr;
    ui::SceneObjectHelpers::SetActive(_resources[index], item);
    if (item) ui::UISupport::SetSprite(_resources[index], item->Icon);
  }
  CanCreate(canCreate);
}

void UIRecipieCell::CanCreate(bool isCan) { ui::SceneObjectHelpers::SetActive(_blockedSprite, !isCan); }

}  // namespace game::items
