// Loads the saved game into the game scene, and autosaves it: once a minute, when a pause begins or ends,
// when a rest begins, at the end of the game, and whenever another service saves. So a killed game has either
// the wall that the player has broken, or the planks that he got for it.
#pragma once

#include <limits>

#include "engine/app/AppEvents.hpp"
#include "engine/container/Bound.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/player/Characteristics.hpp"
#include "game/save/LifeLoader.hpp"
#include "game/save/SaveDataManager.hpp"
#include "game/save/SaveSignals.hpp"

namespace game::construction {
struct ResetReplace;
}
namespace game::save {

class SaveGameManager : public engine::ITickable, public engine::ILateTickable, public engine::Alive {
 public:
  SaveGameManager();

  /// False when the player is dead and has yet to choose a way back: then the game-over scene comes.
  bool Load();
  /// `place` tells the log who saves.
  void Save(bool sendToServer, const std::string& place);
  /// Saves no more from this scene, because it belongs to the life that has ended. Only the keys in `but` may
  /// still be written.
  void Forget(std::vector<std::string> but);
  void Tick() override;
  void LateTick() override;

  PlayerJson* GetPlayer() { return _players.GetPlayerJson(); }
  void SetPlayerOnFreePosition() { _savedPosition.SetPlayerOnFreePosition(); }

 private:
  void OnPause(bool);
  void OnRest(bool rests);
  void OnResting();
  void OnQuitting();
  void OnBeforeCommit();
  void OnRefused();
  void Write(bool sendToServer);
  void WriteSandbox();
  void WriteGame(PlayerJson& player);

  core::IDataService& _dataService = engine::Bound();
  engine::SettingsStore& _settings = engine::Bound();
  SaveDataManager& _saves = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  LifeLoader& _lifeLoader = engine::Bound();
  items::HideAndReturnInventoryManager& _sandboxInventory = engine::Bound();
  SavedStatuses& _statuses = engine::Bound();
  SavedPlayerPosition& _savedPosition = engine::Bound();
  world::WorldTimeManager& _worldTime = engine::Bound();
  player::ICharacteristicManager& _characteristics = engine::Bound();
  core::TimeExit& _timeExit = engine::Bound();
  core::StatisticsManager& _statistics = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::LevelManager& _levels = engine::Bound();
  core::Pause& _onPause = engine::Bound();
  BeforeGameSave& _beforeGameSave = engine::Bound();
  core::AlertsShow* _alertsShow = engine::Bound();
  BeforeCommit* _beforeCommit = engine::Bound();
  construction::ResetReplace& _reset = engine::Bound();
  double _nextSave;                                        // on the real clock
  double _backAt = std::numeric_limits<double>::lowest();  // when the last rest ended
  bool _isBehind = false;                                  // another service has saved, so the game has to
  bool _isWhole = false;                                   // true during a save of the whole game
  bool _isResting = false;  // nobody plays here now, but perhaps on another device
  bool _isForgotten = false;
  // Seconds of `clock::Steady`, which also counts while the device sleeps.
  double _uploadedAt = std::numeric_limits<double>::lowest(), _restsFrom = 0;
  bool _owesUpload = false;  // the upload of this rest is still to be made
};

}  // namespace game::save
