// Stations whose cells are shown beside the inventory. Ingredients, if the station needs any, are dragged
// into its cells, and buttons take the products out.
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
  /// Shows a cell for each ingredient and each product, with its icon while the cell is empty. Shows all
  /// cells when there is no recipe.
  void RefreshCells(const StationRecipe* recipe);
  void ShowInventoryFull();
  /// Names the first input cell by what it takes, such as "InputFish", so that lessons can point to it.
  void UpdateInteractable(const items::Item& taken) const;
  /// Tells lessons that something was put into the first input cell.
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
  /// Once a second, lets the station catch up with the clock.
  void Step() override;

 protected:
  virtual UIOpenStationPanel& View() const = 0;
  /// Whether `item` may go into this input cell.
  virtual bool Takes(const items::Item& item, int place) const;
  /// Whether what lies in an input cell can be exchanged for another item that belongs there.
  virtual bool GivesBack() const { return false; }
  virtual void Refresh();

  const StationRecipe* Recipe() const { return _instance->Manufacture->Recipe; }
  items::StackContainer& Backpack() { return *_backpacks.GetLargeBackpack(); }
  /// Moves all that the cell holds into the backpack. False when there is no room for all of it.
  bool Take(items::Cell& cell);
  /// `Take` for a product, which then counts as gathered.
  bool TakeProduct(items::Cell& cell);
  /// Takes all products. Those that find no room stay.
  void TakeProducts();
  void RefreshAll();
  /// Drops the selected cell on the cell at `place`.
  void OnDrag(int place, const items::IStorage& storage);
  /// Calls `onWatched` only when the film was watched to its end.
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
