// The logic of the crafting window's list of recipes.
#pragma once

#include "game/core/SharedValues.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Stepable.hpp"
#include "game/stations/UICraftRecipesStudiedPanel.hpp"
#include "game/ui/Panels.hpp"
#include "game/windows/CraftOpenValue.hpp"

namespace game::stations {

class CraftRecipesStudiedManager : public ui::AbstractPanelManager<UICraftRecipesStudiedPanel, ui::ICrafting>,
                                   public core::IStepable {
 public:
  static constexpr const char *DEFAULT_TABSWITCH = "Dove", *ISLAND_TAB = "Decorative";

  CraftRecipesStudiedManager();

  std::string Uid() const override { return "CraftRecipesStudied"; }
  void Listen() override;
  const std::string& OpenTab() const { return _type; }
  bool IsChosen() const { return _view->Selected() >= 0; }

  /// Shows the recipe or the tab that `value` names. If `value` is empty, shows a tab, and at home also the
  /// recipe that was chosen last.
  void Open(const windows::CraftOpenValue& value);

  /// Shows a tab, or a recipe with its tab.
  void FocusOnRecipie(const windows::CraftOpenValue& value);
  void DeselectRecipe() { _view->Deselect(); }
  /// Sorts the recipes anew by whether they can be made now.
  void Regroup() { _view->Regroup(); }

  bool IsPaused() const override { return !_view || !_view->Owner().IsActive(); }
  /// Updates the rows once a second, because the backpack may have changed.
  void Step() override;

 private:
  using Recipes = UICraftRecipesStudiedPanel::Recipes;

  bool IsHere(const std::string& type) const;
  void ShowTabs();
  void OnSwitch(const std::string& type);
  void OnSlot(int index);
  void ShowCard(int index);
  void OnItemsRefresh() { _nextTimeRefresh = 0; }
  void ShowType();
  void TellTab() { _statisticsHappened.Fire("craft.tab." + _type, 1); }

  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  core::RecipeSelect& _onSelect = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  std::map<std::string, Recipes> _recipes;  // by tab
  std::string _type = DEFAULT_TABSWITCH;
  double _nextTimeRefresh = 0;
};

}  // namespace game::stations
