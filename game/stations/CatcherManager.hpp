// Nets and traps: each of their places holds the next catch, one ready after the other. A tap takes all that
// are ready, and new ones begin behind the last.
#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/shop/MailManager.hpp"
#include "game/stations/StationInstance.hpp"

namespace game::hud {
class StationProgressManager;
}

namespace game::stations {

/// After the clock was set back they wait no longer, and keep their order.
void BeginInTurnByNow(const std::vector<StationInstance::Entry>& starts);

class CatcherManager {
 public:
  void Create(StationInstance& station, engine::Object& object);
  void Remove(const StationInstance& station);
  /// The player takes what is ready.
  void ClickMarker(const std::string& uid);

  /// By how often each is caught; none when nothing ever is.
  static const StationRecipe* GetRandomRecipe(const std::vector<StationRecipe>& recipes);

 private:
  struct CatcherInstance {
    StationInstance* Instance;
    engine::Ref<engine::Object> Go;
  };

  void CheckUpdateForClear(StationInstance& station);
  /// Every empty place begins to catch something, which a lesson has at once.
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
