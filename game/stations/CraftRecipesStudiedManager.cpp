#include "game/stations/CraftRecipesStudiedManager.hpp"

#include "engine/base/Clock.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::stations {

CraftRecipesStudiedManager::CraftRecipesStudiedManager() {
  for (const items::Recipe& recipe : engine::Bound<items::Items>().AllRecipes())
    if (recipe.IsVisible) _recipes[recipe.Type].push_back(&recipe);
  for (auto& [type, recipes] : _recipes)
    std::stable_sort(recipes.begin(), recipes.end(),
                     [](const auto* one, const auto* other) { return one->Order < other->Order; });
  engine::Bound<core::ItemsRefresh>().Listen(this, &CraftRecipesStudiedManager::OnItemsRefresh);
  engine::Bound<core::RecipeReset>().Listen(this, &CraftRecipesStudiedManager::DeselectRecipe);
}

void CraftRecipesStudiedManager::Listen() {
  _view->Listen([this](int index) { OnSlot(index); }, [this](const std::string& type) { OnSwitch(type); });
  if (IsHere(_type)) _view->SwitchGroup(_type, false, false);  // ashore, `_type` may still be a home tab
  Regroup();
}

void CraftRecipesStudiedManager::Open(const windows::CraftOpenValue& value) {
  ShowTabs();
  const bool isAtHome = _place->Value() == core::PositionType::Anchor;
  const int chosen = isAtHome ? _view->Selected() : -1;
  if (!isAtHome) _type = ISLAND_TAB;
  if (core::SaveSwitches::SandboxEnabled && chosen < 0) _type = DEFAULT_TABSWITCH;
  OnSwitch(_type);
  if (chosen >= 0) OnSlot(chosen);
  FocusOnRecipie(value);
}

/// Whether the tab is shown: at home every tab, away from home only `ISLAND_TAB`, and in free building every
/// tab but `ISLAND_TAB`.
bool CraftRecipesStudiedManager::IsHere(const std::string& type) const {
  return core::SaveSwitches::SandboxEnabled
             ? type != ISLAND_TAB
             : _place->Value() == core::PositionType::Anchor || type == ISLAND_TAB;
}

void CraftRecipesStudiedManager::ShowTabs() {
  _view->HideSwitchGroup();
  for (const auto& [type, recipes] : _recipes) _view->SetSwitchVisible(type, IsHere(type));
}

void CraftRecipesStudiedManager::ShowType() {
  _view->SetRecipes(_recipes[_type]);
  _nextTimeRefresh = engine::clock::Game() + 1;
}

void CraftRecipesStudiedManager::OnSwitch(const std::string& type) {
  if (!_recipes.contains(type) || !IsHere(type)) return;
  _type = type;
  _view->Deselect();
  ShowType();
  _view->SwitchGroup(type, true, true);
  TellTab();
}

/// Shows the card in the same frame, so that a quick press on its button means this recipe.
void CraftRecipesStudiedManager::OnSlot(int index) {
  _view->Deselect();
  _view->Select(index);
  ShowCard(index);
}

void CraftRecipesStudiedManager::ShowCard(int index) {
  _view->SwitchGroup(_type, false, false);
  TellTab();
  const Recipes& recipes = _recipes[_type];
  if (index < static_cast<int>(recipes.size())) _onSelect.Fire(*recipes[index]);
}

void CraftRecipesStudiedManager::FocusOnRecipie(const windows::CraftOpenValue& value) {
  if (!value.TabSwitch.empty()) OnSwitch(value.TabSwitch);
  if (value.Recipe.empty()) return;
  for (const auto& [type, recipes] : _recipes)
    for (size_t index = 0; index < recipes.size(); ++index)
      if (recipes[index]->Uid == value.Recipe && IsHere(type)) {
        if (type != _type) OnSwitch(type);
        return OnSlot(static_cast<int>(index));
      }
  _view->Deselect();
}

void CraftRecipesStudiedManager::Step() {
  if (engine::clock::Game() < _nextTimeRefresh) return;
  _view->Refresh();
  _nextTimeRefresh = engine::clock::Game() + 1;
}

}  // namespace game::stations
