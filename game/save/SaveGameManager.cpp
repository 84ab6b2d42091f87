#include "game/save/SaveGameManager.hpp"

#include "engine/app/Device.hpp"
#include "engine/app/Rest.hpp"
#include "game/core/D.hpp"
#include "game/core/RoutineHost.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::save {
namespace {

constexpr int kSaveInterval = 60;  // seconds
constexpr int kAnswer = 5;         // until the cloud has told who owns the player
constexpr int kUploadPause = 10;   // for whoever changes between windows again and again
constexpr int kOwnLife = 60;       // after an upload, before another device goes on

double Now() { return static_cast<double>(engine::clock::Steady()) / engine::clock::kTicksPerSecond; }

}  // namespace

SaveGameManager::SaveGameManager() : _nextSave(engine::clock::Real() + kSaveInterval) {
  engine::AppQuitting* const onQuitting = engine::Bound();
  _onPause.Listen(this, &SaveGameManager::OnPause);
  if (onQuitting) onQuitting->Listen(this, &SaveGameManager::OnQuitting);
  engine::Bound<core::RoutineHost>().ListenOnPause(this, &SaveGameManager::OnRest);
  engine::AppResting* const onResting = engine::Bound();
  if (onResting) onResting->Listen(this, &SaveGameManager::OnResting);
  if (_committing) _committing->Listen(this, &SaveGameManager::OnCommitting);
  _settings.Refused.Listen(this, &SaveGameManager::OnRefused);
}

bool SaveGameManager::Load() {
  _timeExit.Load();
  _onPause.Fire(false);  // the scene before may have ended in a pause
  switch (_life.Load()) {
    case PlayerLife::Begin::Nothing:
      _levels.LoadScene("GameOver");
      return false;
    case PlayerLife::Begin::Created:
      Save(false, "newPlayer");
      break;
    case PlayerLife::Begin::Respawned:
      Save(true, "respawn");
      break;
    case PlayerLife::Begin::Loaded:
      break;
  }
  return true;
}

void SaveGameManager::Forget(std::vector<std::string> but) {
  _isForgotten = true;
  _saves.KeepOnly(std::move(but), *this);
}

void SaveGameManager::OnPause(bool) { _nextSave = engine::clock::Real(); }

/// A game that rests may end without a word, and another device go on from here. What the world misses from
/// now on it has to catch up with, also in the next run.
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

/// The upload that had to wait follows, unless the device has slept meanwhile.
void SaveGameManager::OnResting() {
  LateTick();
  if (!_owesUpload || core::SaveSwitches::StopSave || engine::Scenes::IsLeaving()) return;
  if (Now() < _uploadedAt + kUploadPause) return;
  _owesUpload = false;
  if (Now() < _restsFrom + kOwnLife) Write(true);
}

void SaveGameManager::OnCommitting() {
  _isBehind = true;
  _committing->IsPostponed = GetPlayer() && !_isWhole && !_isForgotten;
}

void SaveGameManager::OnRefused() {
  if (_alertsShow) _alertsShow->Fire("NotSaved");
}

/// Another device may go on from here, or has done so already while this one rested.
void SaveGameManager::OnQuitting() { Save(!_isResting || _owesUpload, "quit"); }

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
  _place.SavePlayerPosition();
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
  _writing.Fire();
  _statuses.Save(player);
  _worldTime.SaveTime(player);
  _players.Save();
  _characteristics.Save();
  if (!_isResting) _timeExit.Save();
  _statistics.SaveLocal();
  _dataService.SetString(SaveDataManager::VERSION_KEY, engine::device::Version());
}

}  // namespace game::save
