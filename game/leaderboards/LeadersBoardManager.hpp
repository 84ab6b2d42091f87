// Keeps the player's identity for the server of the leaderboards, and makes all requests to that server.
#pragma once

#include <optional>

#include "game/core/ExtraSettings.hpp"
#include "game/leaderboards/RatingDoveManager.hpp"
#include "game/leaderboards/TopTableIO.hpp"
#include "game/leaderboards/TournamentsManager.hpp"
#include "game/player/PlayerManager.hpp"

namespace game::leaderboards {

/// Every callback is called exactly once, but that of `IsUserCreated` only when the answer is false.
class LeadersBoardManager : public engine::Alive {
 public:
  /// Where an earlier version kept the identity. Now it lies with the device's secrets, under the same name.
  static constexpr const char* SAVE_KEY = "my.data.on.server";
  /// `my` is missing when only the player's own place can't be had. With any other result than `Ok` both are
  /// empty.
  using OnTables = std::function<void(const TopTableRows& rows, const std::optional<TopTableValue>& my,
                                      TopTableIOResult result)>;

  /// Has to be called before any table is asked for. Makes the player known to the server when he isn't yet.
  /// That, or `withTimeRefresh`, also calls `GetTime`.
  void Init(const OnResult& onInit, bool withTimeRefresh);
  /// Asks for the server's time, so that tournaments end and start when they are due.
  void GetTime(const OnResult& onGet);
  /// Gives the player this name, cut to what the server takes.
  void ChangeName(const std::string& name);

  void GetGlobal(const OnTables& callback);
  void GetTournament(int tournament, const OnTables& callback);

  // These fail at once while the server doesn't know the player.
  void SendScore(int score, const OnResult& callback);
  void SendName(const std::string& name, const OnResult& callback);
  void SendStartTournament(int tournament, const OnResult& callback);
  bool IsUserCreated(const OnResult& callback = nullptr);
  bool IsInitialize() const { return _isInit; }

  /// Forgets who the player is for the server, because in a new life he is somebody new.
  void Forget();

 private:
  using AskPlace = std::function<void(const OnPlace& tell)>;

  void Create(const OnResult& onInit);
  void SendFirstScore(const std::function<void()>& then);
  void Load();
  void Store();
  std::string ShownName();
  OnTable WithPlace(const OnTables& callback, const AskPlace& askPlace);

  ITopTableIO& _topTableIo = engine::Bound();
  TournamentsManager& _tournamentsManager = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  player::PlayerManager& _playerManager = engine::Bound();
  const RatingDoveManager& _ratingDoveManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  const core::ExtraSettings& _settings = engine::Bound();
  std::optional<UserData> _user;
  std::vector<OnResult> _awaitUser;  // callbacks to call once the server knows the player
  bool _isInit = false;
};

}  // namespace game::leaderboards
