// Brings the saved game into the game scene and keeps it saved there: once a minute, after each pause and at
// the end of the game.
#pragma once

#include "engine/app/AppEvents.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/player/Characteristics.hpp"
#include "game/save/PlayerLife.hpp"

namespace game::save {

class SaveGameManager : public engine::ITickable {
 public:
  SaveGameManager(core::IDataService& dataService, player::PlayerManager& players, PlayerLife& life,
                  items::HideAndReturnInventoryManager& sandboxInventory, SavedStatuses& statuses,
                  PlayerPlace& place, world::WorldTimeManager& worldTime,
                  player::ICharacteristicManager& characteristics, core::TimeExit& timeExit,
                  core::StatisticsManager& statistics, core::StatisticsAdd& statisticsAdd,
                  core::LevelManager& levels, core::Pause& onPause, engine::AppQuitting* onQuitting);

  /// False when the player is dead and has yet to choose a way back: then the game-over scene comes.
  bool Load();
  /// `place` tells the log who saves.
  void Save(bool sendToServer, const std::string& place);
  void Tick() override;

  PlayerJson* GetPlayer() { return _players.GetPlayerJson(); }
  void SetPlayerOnFreePosition() { _place.SetPlayerOnFreePosition(); }

 private:
  void OnPause(bool);
  void OnQuitting();

  core::IDataService& _dataService;
  player::PlayerManager& _players;
  PlayerLife& _life;
  items::HideAndReturnInventoryManager& _sandboxInventory;
  SavedStatuses& _statuses;
  PlayerPlace& _place;
  world::WorldTimeManager& _worldTime;
  player::ICharacteristicManager& _characteristics;
  core::TimeExit& _timeExit;
  core::StatisticsManager& _statistics;
  core::StatisticsAdd& _statisticsAdd;
  core::LevelManager& _levels;
  core::Pause& _onPause;
  double _nextSave;  // on the real clock
};

}  // namespace game::save
