// Fish nets and lobster traps. Their places catch one after the other. A tap takes what is ready, and queues
// new catches after the last one.
#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/shop/MailManager.hpp"
#include "game/stations/StationInstance.hpp"

namespace game::hud {
class StationProgressManager;
}

namespace game::stations {

/// If the first start lies in the future, because the clock was set back, moves all starts back by the same
/// time, so that the first one is now.
void ClampStartsToNow(const std::vector<StationInstance::Entry>& starts);

class CatcherManager {
 public:
  void Create(StationInstance& station, engine::Object& object);
  void Remove(const StationInstance& station);
  /// Gives the player what is ready in this station.
  void ClickMarker(const std::string& uid);

  /// A random recipe by the weights `CatcherProbability`. Null when all weights are 0.
  static const StationRecipe* GetRandomRecipe(const std::vector<StationRecipe>& recipes);

 private:
  struct CatcherInstance {
    StationInstance* Instance;
    engine::Ref<engine::Object> Go;
  };

  void CheckUpdateForClear(StationInstance& station);
  /// Begins a catch in every empty place. With `isLesson`, each catch takes only half a second.
  void FillCells(StationInstance& station, bool isLesson);
  static void ShiftItemsInCellsToFirstPosition(StationInstance& station);
  void OnPlaced(StationInstance& station, const std::vector<items::CellRef>& ready,
                const items::ItemsForAdd& placed);

  core::AlertsShow& _alertsShow = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  hud::StationProgressManager& _progress = engine::Bound();
  shop::MailManager& _mail = engine::Bound();
  std::vector<CatcherInstance> _instances;
};

}  // namespace game::stations
