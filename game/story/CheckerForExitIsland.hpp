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

/// Asks a player who wants to leave an island, and offers room for what didn't fit into the pockets. Nobody
/// can leave from a bunker or from the dove of a living stranger, nor an island where the story still needs
/// the player.
class CheckerForExitIsland {
 public:
  CheckerForExitIsland();

 private:
  void GoHome();
  void OnRemoteDoveFree(bool isFree) { _isRemoteDoveFree = isFree; }
  /// Whether the player has to stay, and tells him why. Some quests count the tries, and end for a player who
  /// insists.
  bool IsHeld();
  /// Whether the player is on this island, and the executor `by` still wants him there.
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
  int _escapes = 0;  // tries to leave the robber, who comes again at the next visit
};

}  // namespace game::story
