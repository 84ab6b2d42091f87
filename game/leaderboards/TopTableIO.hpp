// What the game asks the server of the leaderboards.
#pragma once

#include "game/leaderboards/GetServerTime.hpp"
#include "game/leaderboards/ServerCommands.hpp"

namespace game::leaderboards {

/// Every callback is called exactly once.
struct ITopTableIO {
  virtual ~ITopTableIO() = default;
  virtual void GetTime(const GetServerTime::Result& result) = 0;
  virtual void CreateId(const std::string& name, const OnUser& onCreate) = 0;
  virtual void SendScore(const UserData& user, int score, const OnResult& result) = 0;
  virtual void SendName(const UserData& user, const std::string& name, const OnResult& result) = 0;
  virtual void GetGlobalTable(const OnTable& result) = 0;
  virtual void GetMyGlobalPlace(const UserData& user, const OnPlace& result) = 0;
  virtual void StartTournament(int tournament, int hours, const UserData& user, const OnResult& result) = 0;
  virtual void GetTournamentTable(int tournament, const OnTable& result) = 0;
  virtual void GetMyTournamentPlace(int tournament, const UserData& user, const OnPlace& result) = 0;
  /// The player is about to enter a tournament.
  virtual void AwaitStart() {}
  /// The player has entered the tournament, or it is over, so its table needn't wait any more.
  virtual void DropStart() {}
};

/// While the player enters a tournament, its table has to wait, because he would be missing in it.
class TopTableIOServer : public ITopTableIO, public engine::ITickable {
 public:
  void GetTime(const GetServerTime::Result& result) override { _time.GetTime(result); }
  void CreateId(const std::string& name, const OnUser& onCreate) override { _createId.Run(name, onCreate); }
  void SendScore(const UserData& user, int score, const OnResult& result) override {
    _sendScore.Run(user, score, result);
  }
  void SendName(const UserData& user, const std::string& name, const OnResult& result) override {
    _sendName.Run(user, name, result);
  }
  void GetGlobalTable(const OnTable& result) override { _getTop.RunGlobal(result); }
  void GetMyGlobalPlace(const UserData& user, const OnPlace& result) override {
    _getMyPlace.RunGlobal(user, result);
  }
  void StartTournament(int tournament, int hours, const UserData& user, const OnResult& result) override;
  void GetTournamentTable(int tournament, const OnTable& result) override;
  void GetMyTournamentPlace(int tournament, const UserData& user, const OnPlace& result) override {
    _getMyPlace.RunTournament(tournament, user, result);
  }
  void AwaitStart() override { _isWaitingStartTournament = true; }
  void DropStart() override;
  void Tick() override;

 private:
  void AnswerWaiting(const TopTableRows& rows, TopTableIOResult result);

  GetServerTime& _time = engine::Bound();
  ServerCreateId& _createId = engine::Bound();
  ServerSendName& _sendName = engine::Bound();
  ServerSendScore& _sendScore = engine::Bound();
  ServerGetTop& _getTop = engine::Bound();
  ServerStartTournament& _startTournament = engine::Bound();
  ServerGetMyPlace& _getMyPlace = engine::Bound();
  bool _isWaitingStartTournament = false;
  int _waitingTournament = 0;
  OnTable _waitingResult;   // callback for the table that waits; empty if none does
  double _waitingTime = 0;  // when the wait began, in real seconds
};

/// Always gives the same answers without asking the server, except for the time. Nothing in the game uses it
/// at present.
class TopTableIOTest : public ITopTableIO {
 public:
  void GetTime(const GetServerTime::Result& result) override { _time.GetTime(result); }
  void CreateId(const std::string&, const OnUser& onCreate) override;
  void SendScore(const UserData&, int, const OnResult& result) override;
  void SendName(const UserData&, const std::string&, const OnResult& result) override;
  void GetGlobalTable(const OnTable& result) override;
  void GetMyGlobalPlace(const UserData&, const OnPlace& result) override;
  void StartTournament(int, int, const UserData&, const OnResult& result) override;
  void GetTournamentTable(int, const OnTable& result) override;
  void GetMyTournamentPlace(int, const UserData&, const OnPlace& result) override;

 private:
  GetServerTime& _time = engine::Bound();
};

}  // namespace game::leaderboards
