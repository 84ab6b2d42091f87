#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/items/AddInventoryOffer.hpp"
#include "game/map/MapIslandGenerator.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/map/RemoteDoveStarter.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/IDiaryExecutor.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::story {

/// Who wants to leave an island is asked first, and offered room for what didn't fit into the pockets. No map
/// leads out of a bunker or from the dove of a living stranger, and the story keeps those whom somebody there
/// still expects.
class CheckerForExitIsland {
 public:
  CheckerForExitIsland();

 private:
  void GoHome();
  void OnRemoteDoveFree(bool isFree) { _isRemoteDoveFree = isFree; }
  /// Tells the player why. Quests count how often, and let those go who insist.
  bool IsHeld();
  /// He is on this island, and what is switched on there still wants him.
  bool IsExpected(int island, TypeDiaryExecutors by);
  static void ShowHint();

  const engine::All<IDiaryExecutor> _executors = engine::Bound();
  map::MapIslandGenerator& _map = engine::Bound();
  map::PlayerPositionManager& _playerPositionManager = engine::Bound();
  items::AddInventoryOffer& _addInventoryOffer = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  map::ExitFromRemoteDoveManager& _remoteDove = engine::Bound();
  DialogSignals _dialogSignals;
  bool _isRemoteDoveFree = false;
  int _escapes = 0;  // from the robber, who comes again at the next visit
};

}  // namespace game::story
