// Stations whose things lie open beside the inventory: what they need is dragged in, and a button takes out
// what they have made.
#pragma once

#include "game/analytics/AnalyticsManager.hpp"
#include "game/items/DragDisplay.hpp"
#include "game/items/DragInventoryManagerExtendable.hpp"
#include "game/quests/Interactable.hpp"
#include "game/stations/StationManager.hpp"
#include "game/stations/StationPanel.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Localization.hpp"

namespace game::stations {

class UIOpenStationPanel : public UIStationAbstractPanel {
 public:
  using OnCell = items::UIDragContainerDisplay::OnCell;

  void ListenCells(const StationInstance& station, const OnCell& onClick, const OnCell& onDrag,
                   items::UIDragItem* dragItem);
  /// There is a place for each ingredient and each product, with its picture until it lies there. All places
  /// without a recipe.
  void RefreshCells(const StationRecipe* recipe);
  void ShowInventoryFull();
  /// Names the first place by what it takes, such as "InputFish", so that lessons can lead there.
  void UpdateInteractable(const items::Item& taken) const;
  /// Tells a lesson that leads to the first place that something was put there.
  void InputStorageInteractableClick() const;

 private:
  quests::InteractableComponentStationInput* FirstPlace() const;

  engine::Ref<items::UIDragContainerDisplay> _input, _output;  // one may be missing
  engine::Ref<engine::Animator> _inventoryFull;
  FIELDS_AFTER(UIStationAbstractPanel, UIOpenStationPanel, _input, _output, _inventoryFull)
};

class OpenStationManager : public ui::IBackpack, public core::IStepable {
 public:
  void Attach(engine::Object* parent) override;
  void Detach() override { View().Detach(); }
  void Listen() override;
  void Unlisten() override;
  bool IsPaused() const override { return !_instance || !View().Owner().IsActive(); }
  /// Once a second the station catches up with the clock.
  void Step() override;

 protected:
  virtual UIOpenStationPanel& View() const = 0;
  /// Whether this belongs into that place.
  virtual bool Takes(const items::Item& item, int place) const;
  /// Whether what lies there makes way for something else that belongs there.
  virtual bool GivesBack() const { return false; }
  virtual void Refresh();

  const StationRecipe* Recipe() const { return _instance->Manufacture->Recipe; }
  items::StackContainer& Backpack() { return *_backpacks.GetLargeBackpack(); }
  /// False when there is no room for all of it.
  bool Take(items::Cell& cell);
  /// What was made or earned here counts as gathered.
  bool TakeProduct(items::Cell& cell);
  /// What finds no room stays.
  void TakeProducts();
  void RefreshAll();
  /// The selected cell is dropped there.
  void OnDrag(int place, const items::IStorage& storage);
  /// The film was watched to its end.
  void WatchFilm(const std::string& place, std::function<void()> onWatched, const std::string& about = "");

  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  items::DragInventoryManagerExtendable& _inventory = engine::Bound();
  store::AdvertiseShow& _advertise = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  engine::Ref<StationInstance> _instance;

 private:
  bool MayPutIn(const items::Cell* selected, int place, items::CellContainer& container);
  bool MayTakeOut(const items::SelectionManager::PutFilterData& data);

  StationManager& _stations = engine::Bound();
  items::SelectionManager& _selection = engine::Bound();
  engine::Ref<items::UIDragItem> _dragItem = engine::Bound();
  double _nextWork = 0;  // on the real clock
};

}  // namespace game::stations
