// Brings the saved game into the game scene and keeps it saved there: once a minute, around each pause and
// rest, at the end of the game, and whenever something else of it was written down. Else a killed game would
// have lost either the wall or the planks that the player got for it.
#pragma once

#include <limits>

#include "engine/app/AppEvents.hpp"
#include "engine/container/Bound.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/player/Characteristics.hpp"
#include "game/save/Committing.hpp"
#include "game/save/PlayerLife.hpp"
#include "game/save/SaveDataManager.hpp"

namespace game::save {

class SaveGameManager : public engine::ITickable, public engine::ILateTickable, public engine::Alive {
 public:
  SaveGameManager();

  /// False when the player is dead and has yet to choose a way back: then the game-over scene comes.
  bool Load();
  /// `place` tells the log who saves.
  void Save(bool sendToServer, const std::string& place);
  /// A new life begins: what this scene still holds is of the old one, and no longer saved but for these
  /// keys.
  void Forget(std::vector<std::string> but);
  void Tick() override;
  void LateTick() override;

  PlayerJson* GetPlayer() { return _players.GetPlayerJson(); }
  void SetPlayerOnFreePosition() { _place.SetPlayerOnFreePosition(); }

 private:
  void OnPause(bool);
  void OnRest(bool rests);
  void OnResting();
  void OnQuitting();
  void OnCommitting();
  void OnRefused();
  void Write(bool sendToServer);
  void WriteSandbox();
  void WriteGame(PlayerJson& player);

  core::IDataService& _dataService = engine::Bound();
  engine::SettingsStore& _settings = engine::Bound();
  SaveDataManager& _saves = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  PlayerLife& _life = engine::Bound();
  items::HideAndReturnInventoryManager& _sandboxInventory = engine::Bound();
  SavedStatuses& _statuses = engine::Bound();
  PlayerPlace& _place = engine::Bound();
  world::WorldTimeManager& _worldTime = engine::Bound();
  player::ICharacteristicManager& _characteristics = engine::Bound();
  core::TimeExit& _timeExit = engine::Bound();
  core::StatisticsManager& _statistics = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::LevelManager& _levels = engine::Bound();
  core::Pause& _onPause = engine::Bound();
  Writing& _writing = engine::Bound();
  core::AlertsShow* _alertsShow = engine::Bound();
  Committing* _committing = engine::Bound();
  double _nextSave;                                        // on the real clock
  double _backAt = std::numeric_limits<double>::lowest();  // from the last rest
  bool _isBehind = false;                                  // others want to save
  bool _isWhole = false;                                   // all that this save holds is written down
  bool _isResting = false;  // nothing happens here until the player comes back, but another device may go on
  bool _isForgotten = false;
  // As the device counts, also while it sleeps.
  double _uploadedAt = std::numeric_limits<double>::lowest(), _restsFrom = 0;
  bool _owesUpload = false;  // of this rest
};

}  // namespace game::save
