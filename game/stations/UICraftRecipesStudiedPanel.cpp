#include "game/stations/UICraftRecipesStudiedPanel.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"

namespace game::stations {

COMPONENT(UICraftRecipesStudiedPanel)

void UICraftRecipesStudiedPanel::Inject(RecipeRules& rules, items::PlayerBackpacksManager& backpacks,
                                        ui::LocalizationManager& localization,
                                        core::TabSwitchNow& tabSwitchNow) {
  _rules = &rules;
  _backpacks = &backpacks;
  _localization = &localization;
  _tabSwitchNow = &tabSwitchNow;
}

void UICraftRecipesStudiedPanel::Listen(std::function<void(int)> onSelect,
                                        const std::function<void(std::string)>& onSwitch) {
  _onSelect = std::move(onSelect);
  ListenTo(_switchGroup, onSwitch);
}

void UICraftRecipesStudiedPanel::Unlisten() {
  AbstractPanel::Unlisten();
  _onSelect = nullptr;
  _rows->Lock(false);
}

void UICraftRecipesStudiedPanel::SwitchGroup(const std::string& type, bool isScroll, bool withChange) {
  _switchGroup->SetSwitch(type);
  if (isScroll) _rows->ScrollTo(0);
  _rows->Lock(core::Lessons::BlockedElements->contains(type));
  _tabSwitchNow->Fire(type, withChange);
}

UICraftRecipesStudiedPanel::Group UICraftRecipesStudiedPanel::GroupOf(const items::Recipe& recipe) const {
  if (!_rules->WhyLater(recipe).empty()) return Group::Later;
  if (_rules->IsAlreadyHad(recipe)) return Group::Had;
  return _rules->HasIngredients(recipe) ? Group::Ready : Group::Lacking;
}

void UICraftRecipesStudiedPanel::SetRecipes(const Recipes& recipes) {
  _recipes = recipes;
  Regroup();
}

void UICraftRecipesStudiedPanel::Regroup() {
  std::vector<int> groups[4];
  for (size_t index = 0; index < _recipes.size(); ++index)
    groups[static_cast<int>(GroupOf(*_recipes[index]))].push_back(static_cast<int>(index));
  std::ranges::stable_partition(groups[0],
                                [this](int index) { return _rules->IsFreeInLesson(_recipes[index]->Uid); });
  std::vector<Row> places;
  std::vector<int> kinds;
  for (const Group group : {Group::Ready, Group::Lacking, Group::Later, Group::Had}) {
    const auto& members = groups[static_cast<int>(group)];
    if (members.empty()) continue;
    places.push_back({.Of = group});
    kinds.push_back(0);
    for (const int recipe : members) places.push_back({recipe, group});
    kinds.insert(kinds.end(), members.size(), 1);
  }
  if (places == _places) return _rows->Refresh();
  _places = std::move(places);
  _rows->Show(std::move(kinds), [this](int place, engine::Object& object) { Fill(_places[place], object); });
  ShowSelected();
}

void UICraftRecipesStudiedPanel::ShowSelected() {
  for (size_t place = 0; place < _places.size(); ++place)
    if (_selected >= 0 && _places[place].Recipe == _selected) _rows->ScrollTo(static_cast<int>(place));
}

void UICraftRecipesStudiedPanel::Fill(const Row& row, engine::Object& object) {
  constexpr const char* kHeaders[] = {"Craft.Ready", "Craft.Lacking", "Craft.Later", "Craft.Had"};
  if (row.Recipe < 0)
    object.Find<engine::Label>()->SetText(_localization->Get(kHeaders[static_cast<int>(row.Of)]));
  else
    SetRecipe(row.Recipe, *object.Find<items::UICraftRecipeStudiedSlot>());
}

void UICraftRecipesStudiedPanel::SetRecipe(int index, items::UICraftRecipeStudiedSlot& slot) {
  const items::Recipe& recipe = *_recipes[index];
  const std::string why = _rules->WhyLater(recipe);
  const bool isAvailable = why.empty(), isFree = _rules->IsFree(recipe);
  const bool needsNoStudy = isFree || recipe.Time == 0;
  const bool isForDublons = _rules->CostRecipeForDublons(recipe, false) >= 0;
  slot.Owner().Find<quests::InteractableComponent>()->SetComponentUid("Craft." + recipe.Uid);
  slot.Set(_localization->Get(recipe.Uid, "Name"), recipe.Icon, isAvailable, false, true, recipe.Result.Item);
  slot.Set(!isAvailable || needsNoStudy, false, !isAvailable || !needsNoStudy,
           GroupOf(recipe) == Group::Ready && !isForDublons);
  if (!isAvailable)
    slot.ShowNote(why);
  else
    slot.ShowIngredients(_rules->Price(recipe),
                         isForDublons ? nullptr : _backpacks->GetLargeBackpack().get());
  index == _selected ? slot.Select() : slot.Deselect();
  slot.Listen(index, [this](int pressed) { ui::Do(_onSelect, pressed); });
}

void UICraftRecipesStudiedPanel::Select(int index) {
  _selected = index;
  _rows->Refresh();
  ShowSelected();
}

void UICraftRecipesStudiedPanel::Deselect() {
  if (std::exchange(_selected, -1) >= 0) _rows->Refresh();
}

}  // namespace game::stations
