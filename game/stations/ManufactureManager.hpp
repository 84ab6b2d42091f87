// The panel of the station "Table": the player chooses a recipe and puts the ingredients in. The station
// works as long as the ingredients last, also while the panel is closed.
#pragma once

#include "game/items/RecipeSlots.hpp"
#include "game/stations/OpenStation.hpp"

namespace game::stations {

class UIManufacturePanel : public UIOpenStationPanel {
 public:
  void Inject(engine::Container& scene) { _scene = &scene; }

  void ListenRecipes(const ui::Action& onRecipes) { ListenTo(_reciepts, onRecipes); }
  void HideRecipiesButton() { _reciepts->Owner().SetActive(false); }
  void ShowRecipiesButton() { _reciepts->Owner().SetActive(true); }
  /// Shows the recipes to choose from. Those that can't be made of `things` look faint.
  void OpenRecipiesPanel(const std::vector<StationRecipe>& recipes, const std::vector<items::CellRef>& things,
                         const std::function<void(int)>& onSelect);
  void OpenCraftWindow();
  bool RecipieWindowOpen() const { return _recipiesPanel->IsActiveItself(); }
  /// Shows how long the current run still takes, and which part of it that is. An empty `time` means that the
  /// station isn't working.
  void Set(const std::string& time, float left);

 private:
  engine::Ref<engine::Object> _recipiesPanel, _stationPanel, _working, _idle;
  engine::Ref<items::UIRecipieCell> _recieptIcon;  // the first cell, copied for the others
  engine::Ref<ui::UISimpleButton> _reciepts;
  engine::Ref<engine::Label> _timer;
  engine::Ref<engine::Slider> _progress;
  FIELDS_AFTER(UIOpenStationPanel, UIManufacturePanel, _recipiesPanel, _stationPanel, _recieptIcon, _reciepts,
               _timer, _progress, _working, _idle)

  engine::Container* _scene = nullptr;
  std::vector<engine::Ref<items::UIRecipieCell>> _stationRecipies;
};

class ManufactureManager : public OpenStationManager {
 public:
  std::string Uid() const override { return "Manufacture"; }
  void Listen() override;
  void Step() override;

 private:
  UIOpenStationPanel& View() const override { return *_view; }
  /// Takes nothing while the list of recipes hides the cells.
  bool Takes(const items::Item& item, int place) const override {
    return !_view->RecipieWindowOpen() && OpenStationManager::Takes(item, place);
  }
  void Refresh() override;
  void ShowRecipes();
  void OnRecipes();
  void OnRecieptSelect(int index);
  bool DropInputContainer();
  void OnSpeedUp();
  void Alert(const std::string& key) const;

  engine::Ref<UIManufacturePanel> _view = engine::Bound();
};

}  // namespace game::stations
