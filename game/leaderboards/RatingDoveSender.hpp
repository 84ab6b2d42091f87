// Sends the worth of the player's dove to the server of the leaderboards.
#pragma once

#include "game/core/GameTimer.hpp"
#include "game/leaderboards/LeadersBoardManager.hpp"

namespace game::leaderboards {

class RatingDoveSender {
 public:
  static constexpr float PLANNED_REQUEST_TIME = 30, UNSUCCESSFUL_REQUEST_TIME = 15;  // seconds

  RatingDoveSender();

  /// Sends the dove's score, and from now on whenever it has changed. The score of the sandbox is never sent,
  /// because it would take the place of the real one.
  void Send();

 private:
  struct PlannedSend {
    int TimerId = 0;  // timer of the next request; 0 before the first, -1 during a request
    int Score = 0, LastSentScore = 0;
  };

  void SendNow();
  void OnAnswer(TopTableIOResult result);
  void OnEndGameTimer(int id);

  LeadersBoardManager& _leadersBoardManager = engine::Bound();
  core::GameTimer& _gameTimer = engine::Bound();
  const RatingDoveManager& _ratingDoveManager = engine::Bound();
  PlannedSend _plannedSend;
};

}  // namespace game::leaderboards
