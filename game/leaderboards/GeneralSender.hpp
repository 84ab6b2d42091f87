// Tells the server the player's new name, and which tournament the player enters. A failed request is sent
// again, also after the next start of the game, unless it is out of date.
#pragma once

#include "game/core/GameTimer.hpp"
#include "game/leaderboards/LeadersBoardManager.hpp"

namespace game::leaderboards {

class GeneralSender {
 public:
  static constexpr const char* SAVE_KEY = "saved.senders";
  static constexpr float PLANNED_REQUEST_TIME = 2, UNSUCCESSFUL_REQUEST_TIME = 30;  // seconds

  GeneralSender();

 private:
  struct PlannedSend {
    int TimerId = 0;  // 0 while the request is under way
    TypeSenders Type = TypeSenders::Name;
    std::string Package;
    FIELDS(PlannedSend, TimerId, Type, Package)
  };
  struct PlannedSendList {
    std::vector<PlannedSend> List;  // the latest request comes last
    FIELDS(PlannedSendList, List)
  };

  void Send(TypeSenders type, std::string package);
  void OnEndGameTimer(int id);
  void Deliver(const PlannedSend& planned);
  void OnAnswer(const PlannedSend& planned, TopTableIOResult result);
  int StartTimer(float seconds) { return _gameTimer.StartWithoutSave(seconds, false, false); }
  void Save();

  LeadersBoardManager& _leadersBoardManager = engine::Bound();
  const TournamentsManager& _tournamentsManager = engine::Bound();
  core::GameTimer& _gameTimer = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  PlannedSendList _list;
};

}  // namespace game::leaderboards
