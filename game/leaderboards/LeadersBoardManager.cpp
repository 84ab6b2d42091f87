#include "game/leaderboards/LeadersBoardManager.hpp"

#include "engine/storage/Files.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/leaderboards/BoardName.hpp"

namespace game::leaderboards {
namespace {

using enum TopTableIOResult;

struct Identity : UserData {
  std::string Server;  // the server that gave out id and password
  FIELDS_AFTER(UserData, Identity, Server)
};

void Tell(const OnResult& callback, TopTableIOResult result) {
  if (callback) callback(result);
}

}  // namespace

void LeadersBoardManager::Init(const OnResult& onInit, bool withTimeRefresh) {
  _isInit = false;
  Load();
  if (!_user) return Create(onInit);
  if (withTimeRefresh) return GetTime(onInit);
  Tell(onInit, Ok);
  _isInit = true;
}

void LeadersBoardManager::Create(const OnResult& onInit) {
  _awaitUser.push_back(onInit);
  if (_awaitUser.size() > 1) return;  // the server is making a player already
  const auto tell = [this](TopTableIOResult result) {
    for (const OnResult& each : std::exchange(_awaitUser, {})) Tell(each, result);
  };
  const save::PlayerJson* const player = _playerManager.GetPlayerJson();
  const auto onCreate = [=, this, before = ShownName()](const UserData& user, const std::string& name,
                                                        TopTableIOResult result) {
    if (result != Ok) return tell(result);
    _user = user;
    Store();
    if (ShownName() == before) ChangeName(name);  // else the player has chosen another name meanwhile
    SendFirstScore([=, this] { GetTime(tell); });
  };
  _topTableIo.CreateId(CutName(player ? player->Name : save::PlayerJson::kNameless), onCreate);
}

/// Sends the dove's worth, so that the player finds it at his first look at the boards. The dove of the
/// sandbox doesn't count.
void LeadersBoardManager::SendFirstScore(const std::function<void()>& then) {
  if (core::SaveSwitches::SandboxEnabled) return then();
  SendScore(_ratingDoveManager.GetRatingForBuildings(), [then](TopTableIOResult) { then(); });
}

/// Reads the player's identity. It doesn't count if it is damaged or was given out by another server.
void LeadersBoardManager::Load() {
  const auto kept = engine::FromText<Identity>(engine::files::ReadSecret(SAVE_KEY).value_or(""));
  if (kept && kept->Id > 0 && !kept->Password.empty() && kept->Server == _settings.ServerName()) {
    _user = *kept;
  } else if (!kept && _dataService.Has(SAVE_KEY)) {
    _user = _dataService.GetObject<UserData>(SAVE_KEY);
    if (_user) Store();
    _dataService.Delete(SAVE_KEY);
    _dataService.Save(false);
  } else {
    _user.reset();
  }
}

void LeadersBoardManager::Store() {
  engine::files::WriteSecret(SAVE_KEY, engine::ToText(Identity{*_user, _settings.ServerName()}));
}

void LeadersBoardManager::Forget() {
  _user.reset();
  engine::files::DeleteSecret(SAVE_KEY);
}

void LeadersBoardManager::GetTime(const OnResult& onGet) {
  _topTableIo.GetTime([=, this](core::Ticks time, TopTableIOResult result) {
    if (result == Ok) {
      const int before = _tournamentsManager.CurrentTournament();
      _tournamentsManager.SetTime(time);
      const int now = _tournamentsManager.CurrentTournament();
      if (now != before) now ? _topTableIo.AwaitStart() : _topTableIo.DropStart();
      _isInit = true;
    }
    Tell(onGet, result);
  });
}

void LeadersBoardManager::ChangeName(const std::string& name) {
  if (save::PlayerJson* const player = _playerManager.GetPlayerJson()) player->Name = CutName(name);
}

std::string LeadersBoardManager::ShownName() {
  const save::PlayerJson* const player = _playerManager.GetPlayerJson();
  return player ? player::NameOf(*player, _localization) : "";
}

void LeadersBoardManager::GetGlobal(const OnTables& callback) {
  _topTableIo.GetGlobalTable(
      WithPlace(callback, [this](const OnPlace& tell) { _topTableIo.GetMyGlobalPlace(*_user, tell); }));
}

void LeadersBoardManager::GetTournament(int tournament, const OnTables& callback) {
  const auto askPlace = [=, this](const OnPlace& tell) {
    const auto onPlace = [=, this](const TopTableValue& place, TopTableIOResult result) {
      // In a save from another device a tournament may run that the player hasn't entered on this device.
      const bool isOutside = result == Ok && place.Place == 0;
      if (isOutside && tournament == _tournamentsManager.CurrentTournament()) _tournamentsManager.Announce();
      tell(place, result);
    };
    _topTableIo.GetMyTournamentPlace(tournament, *_user, onPlace);
  };
  _topTableIo.GetTournamentTable(tournament, WithPlace(callback, askPlace));
}

/// Asks for the player's place once the table is there. Whatever name the server still has, the player sees
/// his present one.
OnTable LeadersBoardManager::WithPlace(const OnTables& callback, const AskPlace& askPlace) {
  return [=, this](const TopTableRows& table, TopTableIOResult result) {
    if (result != Ok || !_user) return callback({}, std::nullopt, result == Ok ? Error : result);
    TopTableRows rows = table;
    for (TopTableValue& row : rows)
      if (row.Id == _user->Id) row.Name = ShownName();
    askPlace([=, this](TopTableValue place, TopTableIOResult outcome) {
      place.Name = ShownName();
      callback(rows, outcome == Ok ? std::optional(place) : std::nullopt, Ok);
    });
  };
}

bool LeadersBoardManager::IsUserCreated(const OnResult& callback) {
  if (!_user) Load();
  if (!_user) Tell(callback, Error);
  return _user.has_value();
}

void LeadersBoardManager::SendScore(int score, const OnResult& callback) {
  if (IsUserCreated(callback)) _topTableIo.SendScore(*_user, score, callback);
}

void LeadersBoardManager::SendName(const std::string& name, const OnResult& callback) {
  if (IsUserCreated(callback)) _topTableIo.SendName(*_user, CutName(name), callback);
}

/// Asks for the server's time first. After a restart only that tells how many hours are left, or that the
/// tournament is over.
void LeadersBoardManager::SendStartTournament(int tournament, const OnResult& callback) {
  if (!IsUserCreated(callback)) return;
  GetTime([=, this, user = *_user](TopTableIOResult result) {
    if (result != Ok) return Tell(callback, result);
    if (tournament != _tournamentsManager.CurrentTournament()) return Tell(callback, Error);
    _topTableIo.StartTournament(tournament, _tournamentsManager.GetHoursToEndCurrentTournament(), user,
                                callback);
  });
}

}  // namespace game::leaderboards
