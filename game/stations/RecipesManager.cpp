#include "game/stations/RecipesManager.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"

namespace game::stations {

COMPONENT(UIRecipesPanel)

void UIRecipesPanel::SetRecipes(const std::vector<Row>& rows, const std::function<void(int)>& onSelect) {
  _recipes->Show(rows);
  _slots.clear();
  for (size_t index = 0; index < rows.size(); ++index) {
    _slots.emplace_back(_recipes->RowAt(index).Find<items::UIRecipeSlot>());
    _slots.back()->Listen(static_cast<int>(index), onSelect);
  }
}

void UIRecipesPanel::Unlisten() {
  AbstractPanel::Unlisten();
  for (const auto& slot : _slots) slot->Unlisten();
}

void UIRecipesPanel::Select(int index) {
  for (int slot = 0; slot < static_cast<int>(_slots.size()); ++slot)
    slot == index ? _slots[slot]->Select() : _slots[slot]->Deselect();
}

RecipesManager::RecipesManager() {
  for (const items::Recipe& recipe : engine::Bound<const items::Items>().AllRecipes())
    if (recipe.IsVisible) _recipes.push_back(&recipe);
  std::ranges::stable_sort(_recipes, {}, &items::Recipe::Order);
}

void RecipesManager::Listen() {
  std::vector<UIRecipesPanel::Row> rows;
  for (const items::Recipe* const recipe : _recipes)
    rows.push_back({recipe->Icon, _localization.Get(recipe->Result.Thing.Uid, "Name")});
  _view->SetRecipes(rows, [this](int index) { OnSlot(index); });
  _view->Select(-1);
  if (const int index = std::exchange(_index, -1); index >= 0) _view->FocusElement(index);
}

void RecipesManager::FocusOnRecipie(const std::string& uid) {
  const auto found = std::ranges::find(_recipes, uid, &items::Recipe::Uid);
  _index = found == _recipes.end() ? -1 : static_cast<int>(found - _recipes.begin());
}

void RecipesManager::OnSlot(int index) {
  _view->Select(index);
  _onSelect.Fire(*_recipes.at(index));
}

}  // namespace game::stations
