// The crafting window's list of recipes, one tab at a time: first what can be made now, then what lacks
// ingredients, what has to wait, and what the player has and may have only once.
#pragma once

#include "game/core/CraftSignals.hpp"
#include "game/items/RecipeSlots.hpp"
#include "game/stations/RecipeRules.hpp"
#include "game/ui/LongList.hpp"
#include "game/ui/Tabs.hpp"

namespace game::stations {

class UICraftRecipesStudiedPanel : public ui::AbstractPanel {
 public:
  using Recipes = std::vector<const items::Recipe*>;

  void Inject(RecipeRules& rules, items::PlayerBackpacksManager& backpacks,
              ui::LocalizationManager& localization, core::TabSwitchNow& tabSwitchNow);

  /// `onSelect` gets the index of the pressed recipe in `SetRecipes`, `onSwitch` the pressed tab.
  void Listen(std::function<void(int)> onSelect, const std::function<void(std::string)>& onSwitch);
  void Unlisten() override;

  void SwitchGroup(const std::string& type, bool isScroll, bool withChange);
  void HideSwitchGroup() { _switchGroup->HideSwitches(); }
  void SetSwitchVisible(const std::string& type, bool active) {
    _switchGroup->SetSwitchVisible(type, active);
  }

  /// Each recipe stays in its group until `Regroup`, so that nothing moves under the finger.
  void SetRecipes(const Recipes& recipes);
  void Regroup();
  void Refresh() { _rows->Refresh(); }  // keeps the groups
  void Select(int index);
  void Deselect();
  int Selected() const { return _selected; }  // the chosen recipe's index, or -1

 private:
  enum class Group { Ready, Lacking, Later, Had };
  struct Row {
    int Recipe = -1;  // -1: the header of a group
    Group Of = Group::Ready;

    bool operator==(const Row&) const = default;
  };

  Group GroupOf(const items::Recipe& recipe) const;
  void Fill(const Row& row, engine::Object& object);
  void SetRecipe(int index, items::UICraftRecipeStudiedSlot& slot);
  void ShowSelected();

  engine::Ref<ui::LongList> _rows;
  engine::Ref<ui::UITabSwitchGroup> _switchGroup;
  FIELDS(UICraftRecipesStudiedPanel, _rows, _switchGroup)

  RecipeRules* _rules = nullptr;
  items::PlayerBackpacksManager* _backpacks = nullptr;
  ui::LocalizationManager* _localization = nullptr;
  core::TabSwitchNow* _tabSwitchNow = nullptr;
  Recipes _recipes;
  std::vector<Row> _places;
  int _selected = -1;
  std::function<void(int)> _onSelect;
};

}  // namespace game::stations
