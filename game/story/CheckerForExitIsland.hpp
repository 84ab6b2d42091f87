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

/// Asks a player who wants to leave an island whether he is sure, and may first offer him more room. Keeps
/// him in a bunker, on a stranger's dove while the stranger lives, and where the story still needs him.
class CheckerForExitIsland {
 public:
  CheckerForExitIsland();

 private:
  void GoHome();
  void OnRemoteDoveFree(bool isFree) { _isRemoteDoveFree = isFree; }
  /// Returns whether the player has to stay, and tells him so. Some quests count his tries, and end if he
  /// insists.
  bool RefuseExit();
  /// Whether the player is on this island while the executor `by` is on.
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
  int _escapes = 0;  // tries to leave the island while the robber lives
};

}  // namespace game::story
