// All that the player can make and build, in one list without tabs. No scene uses it yet.
#pragma once

#include "game/core/CraftSignals.hpp"
#include "game/items/RecipeSlots.hpp"
#include "game/ui/List.hpp"
#include "game/ui/Panels.hpp"

namespace game::stations {

class UIRecipesPanel : public ui::AbstractPanel {
 public:
  struct Row {
    std::string Icon, Name;
    FIELDS(Row, Icon, Name)
  };

  void SetRecipes(const std::vector<Row>& rows, const std::function<void(int)>& onSelect);
  void Unlisten() override;
  void Select(int index);  // -1 selects none
  void FocusElement(int index) { _recipes->ScrollTo(index); }

 private:
  engine::Ref<ui::List> _recipes;
  FIELDS(UIRecipesPanel, _recipes)

  std::vector<engine::Ref<items::UIRecipeSlot>> _slots;
};

class RecipesManager : public ui::AbstractPanelManager<UIRecipesPanel, ui::ICrafting> {
 public:
  RecipesManager();

  std::string Uid() const override { return "Recipes"; }
  void Listen() override;
  /// The list scrolls to this recipe when it opens the next time.
  void FocusOnRecipie(const std::string& uid);

 private:
  void OnSlot(int index);

  ui::LocalizationManager& _localization = engine::Bound();
  core::RecipeSelect& _onSelect = engine::Bound();
  std::vector<const items::Recipe*> _recipes;
  int _index = -1;  // where to scroll to at the next opening, or -1
};

}  // namespace game::stations
