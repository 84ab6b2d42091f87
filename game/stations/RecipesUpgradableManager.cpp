#include "game/stations/RecipesUpgradableManager.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/windows/BankManager.hpp"

namespace game::stations {

COMPONENT(UIRecipesUpgradablePanel)

void UIRecipesUpgradablePanel::Unlisten() {
  AbstractPanel::Unlisten();
  _onSelect = nullptr;
}

void UIRecipesUpgradablePanel::SetRecipes(const std::vector<Row>& rows) {
  if (_slots.empty()) _slots.push_back(_row);
  while (_slots.size() < rows.size())
    _slots.emplace_back(engine::Instantiate(*_scene, _row->Owner(), _row->Owner().Parent())
                            .Find<items::UIRecipeUpgradableSlot>());
  for (size_t index = 0; index < _slots.size(); ++index) {
    items::UIRecipeUpgradableSlot& slot = *_slots[index];
    ui::SceneObjectHelpers::SetActive(&slot, index < rows.size());
    slot.Flash(false);
    if (index >= rows.size()) continue;
    const Row& row = rows[index];
    slot.Set(row.Header, row.Shown->Icon, row.IsAvailable, false, false, row.Product);
    slot.Listen(static_cast<int>(index), _onSelect);
    if (auto* const named = slot.Owner().Find<quests::InteractableComponent>())
      named->SetComponentUid("CraftUpgradable." + row.Shown->GetUid() + ".Recipe");
  }
}

void UIRecipesUpgradablePanel::Select(int index) {
  for (int slot = 0; slot < static_cast<int>(_slots.size()); ++slot) {
    slot == index ? _slots[slot]->Select() : _slots[slot]->Deselect();
    if (auto* const named = _slots[slot]->Owner().Find<quests::InteractableComponent>())
      named->SetEnabled(slot != index);  // no lesson points to what is chosen already
  }
  if (index < 0) _scroll->SetPosition({0, 1});
}

void UIRecipesUpgradablePanel::Flash(int index) { _slots.at(index)->Flash(true); }
void UIRecipesUpgradablePanel::ShowText(int index) const { _slots.at(index)->ShowText("Show"); }

void UIRecipesUpgradablePanel::ListenBank(int dublons, const ui::Action& onBank) {
  _dublons->SetDublon(dublons);
  ListenTo(_dublons, onBank);
}

void RecipesUpgradableManager::SetStation(const std::string& asked) {
  _station = _stationManager.Current;
  _asked = asked;
}

void RecipesUpgradableManager::Listen() {
  _view->Listen([this](int index) { OnSlot(index); });
  _view->ListenBank(_player.GetPlayerJson()->Dublon,
                    [this] { _windows.Window<windows::BankManager, std::string>().Fire("Money"); });
  _recipeReset.Leave(this, &RecipesUpgradableManager::OnReset);
  _recipeReset.Listen(this, &RecipesUpgradableManager::OnReset);
  SetRecipes();
  _asked.clear();  // later refreshes don't flash the row again
  _view->Select(Chosen());
}

/// The station remembers its recipe after its window has closed, but not after a restart.
int RecipesUpgradableManager::Chosen() const {
  const StationRecipe* const chosen =
      _station && _station->Manufacture ? _station->Manufacture->Recipe : nullptr;
  return chosen ? static_cast<int>(chosen - _station->Type->Recipes.data()) : -1;
}

void RecipesUpgradableManager::Unlisten() {
  _recipeReset.Leave(this, &RecipesUpgradableManager::OnReset);
  _view->Unlisten();
}

/// The item that a row shows: the product, but in the rain catcher the empty vessel that is filled.
const items::Item& RecipesUpgradableManager::Shown(const StationRecipe& recipe) const {
  return *(IsFilling() && !recipe.Consume.empty() ? recipe.Consume.front() : *recipe.Product()).Item;
}

int RecipesUpgradableManager::Level() const {
  const auto level = _station->Find("Level");
  return level ? static_cast<int>(level->Value) + 1 : 1;
}

void RecipesUpgradableManager::SetRecipes() {
  if (!_station) return;
  std::vector<UIRecipesUpgradablePanel::Row> rows;
  int asked = -1;
  for (const StationRecipe& recipe : _station->Type->Recipes) {
    const items::Item& shown = Shown(recipe);
    const bool isAvailable = Level() >= recipe.Level;
    if (shown.GetUid() == _asked) asked = static_cast<int>(rows.size());
    const std::string needed = engine::Format("\n<size=17><color=#ffb938>{0} {1}</color></size>",
                                              _localization.Get("Recipe.RequiredLevel"), recipe.Level);
    rows.push_back({_localization.Get(shown.GetUid(), "Name") + (isAvailable ? "" : needed), &shown,
                    recipe.Product()->Item, isAvailable});
  }
  _view->SetHeader(_localization.Get(IsFilling() ? "Label.Vessels" : "Label.Recipes"));
  _view->SetRecipes(rows);
  if (asked >= 0) _view->Flash(asked);
}

void RecipesUpgradableManager::OnSlot(int index) {
  const StationRecipe& recipe = _station->Type->Recipes.at(index);
  if (Level() < recipe.Level) return _view->ShowText(index);
  _view->Select(index);
  _onSelect.Fire(recipe);
}

void RecipesUpgradableManager::SelectRecept(const std::string& item) {
  const std::vector<StationRecipe>& recipes = _station->Type->Recipes;
  const auto found = std::find_if(recipes.begin(), recipes.end(), [&](const StationRecipe& recipe) {
    return recipe.Product()->Thing.Is(item) || Shown(recipe).GetUid() == item;
  });
  if (found == recipes.end()) return;
  const int index = static_cast<int>(found - recipes.begin());
  OnSlot(index);
  if (Level() >= found->Level) return;
  _asked = Shown(*found).GetUid();  // the row flashes again after an upgrade
  _view->Flash(index);
}

}  // namespace game::stations
