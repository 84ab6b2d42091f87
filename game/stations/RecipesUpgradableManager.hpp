// The recipes of the workshop whose window is open.
#pragma once

#include "game/core/CraftSignals.hpp"
#include "game/items/RecipeSlots.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/Panels.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::stations {

class UIRecipesUpgradablePanel : public ui::AbstractPanel {
 public:
  struct Row {
    std::string Header;
    const items::Item* Shown = nullptr;  // gives the row its icon, and its name for lessons
    const items::Item* Product = nullptr;
    bool IsAvailable = false;
  };

  void Inject(engine::Container& scene) { _scene = &scene; }

  void Listen(std::function<void(int)> onSelect) { _onSelect = std::move(onSelect); }
  void Unlisten() override;
  void SetHeader(const std::string& text) { _header->SetText(text); }
  void SetRecipes(const std::vector<Row>& rows);
  /// -1 selects none and goes to the top.
  void Select(int index);
  void Flash(int index);           // for a recipe that a quest or a player asks for
  void ShowText(int index) const;  // tells why the recipe can't be chosen
  void ListenBank(int dublons, const ui::Action& onBank);

 private:
  engine::Ref<engine::Label> _header;
  engine::Ref<engine::ScrollArea> _scroll;
  engine::Ref<items::UIRecipeUpgradableSlot> _row;  // the first row, copied for the others
  engine::Ref<ui::UIDublonView> _dublons;
  FIELDS(UIRecipesUpgradablePanel, _header, _scroll, _row, _dublons)

  engine::Container* _scene = nullptr;
  std::vector<engine::Ref<items::UIRecipeUpgradableSlot>> _slots;
  std::function<void(int)> _onSelect;
};

class RecipesUpgradableManager : public ui::ICrafting {
 public:
  std::string Uid() const override { return "RecipesUpgradable"; }
  void Attach(engine::Object* parent) override { _view->Attach(parent); }
  void Detach() override { _view->Detach(); }
  void Listen() override;
  void Unlisten() override;

  /// Takes over the station that was opened. `asked` is the item that a quest wants, or "".
  void SetStation(const std::string& asked);
  /// Chooses the recipe for this item, if there is one. If the station's level is too low, the recipe's row
  /// flashes instead.
  void SelectRecept(const std::string& item);
  /// Shows all recipes anew, for instance after an upgrade of the station.
  void SetRecipes();

 private:
  bool IsFilling() const { return _station->Name() == "RainCatcher"; }
  const items::Item& Shown(const StationRecipe& recipe) const;
  int Level() const;
  int Chosen() const;  // index of the chosen recipe, or -1
  void OnSlot(int index);
  void OnReset() { _view->Select(-1); }

  engine::Ref<UIRecipesUpgradablePanel> _view = engine::Bound();
  core::StationRecipeSelect& _onSelect = engine::Bound();
  core::StationRecipeReset& _recipeReset = engine::Bound();
  StationManager& _stationManager = engine::Bound();
  player::PlayerManager& _player = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  engine::Ref<StationInstance> _station;
  std::string _asked;
};

}  // namespace game::stations
