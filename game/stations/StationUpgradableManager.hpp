// The panel of a workshop: the chosen recipe, and up to four places that make something, side by side or one
// after the other.
#pragma once

#include <array>

#include "game/core/CraftSignals.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/quests/QuestStationsHelper.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/StopTrainingManager.hpp"
#include "game/stations/BaseStationUpgradableManager.hpp"
#include "game/stations/ProcessesManager.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationClose.hpp"
#include "game/stations/StationSlots.hpp"
#include "game/ui/Panels.hpp"

namespace game::stations {

class UIStationUpgradablePanel : public UIStationAbstractPanel {
 public:
  using OnSlot = UIBonfireProgressContainerDisplay::OnSlot;

  void Listen(const std::string& title, const OnSlot& onCollect, const OnSlot& onOpen,
              const OnSlot& onSpeedUp, const ui::Action& onBack, const ui::Action& onCook);
  void SetRecipe(const StationRecipe& recipe, int seconds, const items::StackContainer& backpack,
                 const std::vector<player::WindowView>& effects);
  void ResetRecipe();
  void FocusButton(bool flashing) { _resultDisplay->FocusButton(flashing); }
  void EnableHintEndSlots(bool on) { _resultDisplay->EnableHintEndSlots(on); }
  UIBonfireProgressContainerDisplay& Places() { return *_progressDisplay; }

 private:
  engine::Ref<UIUpgradableResultDisplay> _resultDisplay;
  engine::Ref<UIBonfireProgressContainerDisplay> _progressDisplay;
  engine::Ref<engine::Object> _choiseRecipe;  // asks the player to choose a recipe
  FIELDS_AFTER(UIStationAbstractPanel, UIStationUpgradablePanel, _resultDisplay, _progressDisplay,
               _choiseRecipe)
};

/// The logic of the panel, for workshops and for pots in which something grows.
class StationUpgradableManager : public BaseStationUpgradableManager, public ui::ICrafting {
 public:
  StationUpgradableManager();

  std::string Uid() const override { return "StationUpgradable"; }
  void Attach(engine::Object* parent) override;
  void Detach() override;
  void Listen() override;
  void Unlisten() override;
  bool IsPaused() const override { return !_production || BaseStationUpgradableManager::IsPaused(); }
  void Step() override;

  /// Takes as many ready products as there is room for. No button does this yet.
  void OnTakeAll();
  /// The price of finishing this place and all that waits for its turn. Nothing uses it yet.
  int GetSpeedUpAllCost(int place) const;

 protected:
  /// Tells quests that the recipe has begun.
  virtual void CountStart(const StationRecipe& recipe);
  /// Whether the panel tells that no place is left even before the player presses the button.
  virtual bool HasHintEndSlots() const { return false; }
  /// Whether lessons limit the station: it then takes one order at a time and sells no places.
  virtual bool IsLesson() const { return false; }

  quests::QuestStationsHelper& _questStationsHelper = engine::Bound();

 private:
  UIStationAbstractPanel& View() const override { return *_view; }
  const StationRecipe* ShownRecipe() const override { return Chosen(); }

  const StationRecipe* Chosen() const { return _instance ? _instance->Manufacture->Recipe : nullptr; }
  bool IsBusy() const;
  bool IsMaxProduction() const;  // every place is taken, and none can be opened
  int GetCost() const;           // of one more place
  /// The item for which quests count `item`: for water from the rain catcher, the vessel that was filled.
  std::string Counted(const std::string& item) const;

  void SetRecipe(const StationRecipe& recipe);
  void RefreshPanel();
  void RefreshSlots();
  void RefreshSlot(int place);
  std::vector<core::Ingredient> GetPrice(const StationRecipe& recipe) const;
  void OnCook();
  void OnEnoughIngredients(const StationRecipe& recipe);
  void OpenPlace(int place, bool thenCook);
  void OnTake(int place);
  void CountTaken(const core::Ingredient& product);
  void OnCancel(int place);
  void OnSpeedUp(int place);
  core::Ticks GetAllRemainingTime(int place) const;  // with all that waits for its turn
  bool IsMaking(int place, core::Ticks started) const;
  void SpeedUp(int place, core::Ticks started, core::Ticks by);
  void DropRecipe();
  void OnQuestStart(const std::string& quest, int step);

  engine::Ref<UIStationUpgradablePanel> _view = engine::Bound();
  ProcessesManager& _processesManager = engine::Bound();
  ProcessesWindowsStarter& _processes = engine::Bound();
  core::StationRecipeSelect& _recipeSelect = engine::Bound();
  core::StationRecipeReset& _recipeReset = engine::Bound();
  StationClose& _stationClose = engine::Bound();
  items::TryRemoveItems& _tryRemoveItems = engine::Bound();
  items::ContainersProxy& _containersProxy = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  quests::QuestsDatabase* _quests = engine::Bound();
  quests::StopTrainingManager& _stopTrainingManager = engine::Bound();
  const player::EffectsData& _effectData = engine::Bound();
  player::PlayerManager& _playerManager = engine::Bound();
  items::PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  std::unique_ptr<Production> _production;  // none while the panel is closed
  std::array<CellState, Production::kPlaces> _shownStates{};
  int _shownLevel = 0;
  bool _flashing = false;  // a quest asks for a recipe
};

/// The same panel for workshops that make one thing after the other.
class SequenceStationPanelManager : public StationUpgradableManager {
 public:
  std::string Uid() const override { return "Sequence"; }

 private:
  void CountStart(const StationRecipe& recipe) override;
  bool HasHintEndSlots() const override { return true; }
  bool IsLesson() const override;
};

}  // namespace game::stations
