#include "game/save/SaveGameManager.hpp"

#include "engine/app/Device.hpp"
#include "engine/app/Rest.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/D.hpp"
#include "game/core/RoutineHost.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::save {
namespace {

constexpr int kSaveInterval = 60;  // seconds
constexpr int kAnswer = 5;         // seconds after a rest, in which the cloud tells who owns the save
constexpr int kUploadPause = 10;   // seconds between uploads when the player keeps changing between windows
constexpr int kUntilOtherDevice = 60;  // seconds of a rest before another device is likely to go on

double Now() { return static_cast<double>(engine::clock::Steady()) / engine::clock::kTicksPerSecond; }

}  // namespace

SaveGameManager::SaveGameManager() : _nextSave(engine::clock::Real() + kSaveInterval) {
  engine::AppQuitting* const onQuitting = engine::Bound();
  _onPause.Listen(this, &SaveGameManager::OnPause);
  if (onQuitting) onQuitting->Listen(this, &SaveGameManager::OnQuitting);
  engine::Bound<core::RoutineHost>().ListenOnPause(this, &SaveGameManager::OnRest);
  engine::AppResting* const onResting = engine::Bound();
  if (onResting) onResting->Listen(this, &SaveGameManager::OnResting);
  if (_beforeCommit) _beforeCommit->Listen(this, &SaveGameManager::OnBeforeCommit);
  _settings.Refused.Listen(this, &SaveGameManager::OnRefused);
}

bool SaveGameManager::Load() {
  _timeExit.Load();
  _onPause.Fire(false);  // the scene before may have ended in a pause
  switch (_lifeLoader.Load()) {
    case LifeLoader::Result::Nothing:
      _levels.LoadScene("GameOver");
      return false;
    case LifeLoader::Result::Created:
      Save(false, "newPlayer");
      break;
    case LifeLoader::Result::Respawned:
      Save(true, "respawn");
      break;
    case LifeLoader::Result::Loaded:
      break;
  }
  return true;
}

void SaveGameManager::Forget(std::vector<std::string> but) {
  _isForgotten = true;
  _saves.KeepOnly(std::move(but), *this);
}

void SaveGameManager::OnPause(bool) { _nextSave = engine::clock::Real(); }

/// Saves when a rest begins, because the system may end the game during the rest, or another device may go on
/// with this save. The time is stored too, so that the world can catch up later, also in the next run.
void SaveGameManager::OnRest(bool rests) {
  if (rests) {
    _timeExit.Save();
    _restsFrom = Now();
    const bool isSoon = _restsFrom < _uploadedAt + kUploadPause;
    _owesUpload = isSoon || core::SaveSwitches::StopSave;
    Write(!isSoon);
  } else {
    _backAt = engine::clock::Real();
  }
  _isResting = rests;
}

/// Makes the upload that had to wait, unless the rest has lasted longer than `kUntilOtherDevice`, as after a
/// sleep of the device.
void SaveGameManager::OnResting() {
  LateTick();
  if (!_owesUpload || core::SaveSwitches::StopSave || engine::Scenes::IsLeaving()) return;
  if (Now() < _uploadedAt + kUploadPause) return;
  _owesUpload = false;
  if (Now() < _restsFrom + kUntilOtherDevice) Write(true);
}

void SaveGameManager::OnBeforeCommit() {
  _isBehind = true;
  _beforeCommit->IsPostponed = GetPlayer() && !_isWhole && !_isForgotten;
}

void SaveGameManager::OnRefused() {
  if (_alertsShow) _alertsShow->Fire("NotSaved");
}

/// Uploads, so that another device can go on with this save. During a rest another device may have gone on
/// already, so then only an upload that is still due is made.
void SaveGameManager::OnQuitting() {
  _reset.Fire();  // the player gets what hangs on the hook
  Save(!_isResting || _owesUpload, "quit");
}

void SaveGameManager::Tick() {
  if (engine::clock::Real() <= _nextSave || _settings.IsBusy()) return;
  _statisticsAdd.Fire("player.gameTime", kSaveInterval);
  Save(true, "tick");
}

void SaveGameManager::LateTick() {
  if (_isBehind && !_settings.IsBusy()) Write(false);
}

void SaveGameManager::Save(bool sendToServer, const std::string& place) {
  core::D::LogFormat("[Poldra] SaveGameManager Save sendToServer = {0} place = {1}", sendToServer, place);
  _nextSave = engine::clock::Real() + kSaveInterval;
  Write(sendToServer);
}

void SaveGameManager::Write(bool sendToServer) {
  PlayerJson* const player = GetPlayer();
  if (!player || _isForgotten) return;
  _savedPosition.SavePlayerPosition();
  core::SaveSwitches::SandboxEnabled ? WriteSandbox() : WriteGame(*player);
  _isWhole = true;
  if (sendToServer && !core::SaveSwitches::StopSave) {
    _saves.SetPlayedOn(false);
    _uploadedAt = Now();
  } else if (!_isResting && engine::clock::Real() > _backAt + kAnswer) {
    _saves.SetPlayedOn(true);
  }
  _dataService.Save(sendToServer);
  _isWhole = _isBehind = false;
}

void SaveGameManager::WriteSandbox() {
  _players.Save();
  _sandboxInventory.Save();
  _worldTime.SaveSandbox();
}

void SaveGameManager::WriteGame(PlayerJson& player) {
  _beforeGameSave.Fire();
  _statuses.Save(player);
  _worldTime.SaveTime(player);
  _players.Save();
  _characteristics.Save();
  if (!_isResting) _timeExit.Save();
  _statistics.SaveLocal();
  _dataService.SetString(SaveDataManager::VERSION_KEY, engine::device::Version());
}

}  // namespace game::save
