#include "game/leaderboards/RatingDoveSender.hpp"

#include "game/core/SaveSwitches.hpp"

namespace game::leaderboards {

RatingDoveSender::RatingDoveSender() {
  engine::Bound<core::EndGameTimer>().Listen(this, &RatingDoveSender::OnEndGameTimer);
}

void RatingDoveSender::Send() {
  if (_plannedSend.TimerId == 0 && !core::SaveSwitches::SandboxEnabled) SendNow();
}

void RatingDoveSender::SendNow() {
  _plannedSend.Score = _ratingDoveManager.GetRatingForBuildings();
  _plannedSend.TimerId = -1;
  if (_plannedSend.Score == _plannedSend.LastSentScore) return OnAnswer(TopTableIOResult::Ok);
  _leadersBoardManager.SendScore(_plannedSend.Score, [this](TopTableIOResult result) { OnAnswer(result); });
}

void RatingDoveSender::OnAnswer(TopTableIOResult result) {
  const bool isSent = result == TopTableIOResult::Ok;
  if (isSent) _plannedSend.LastSentScore = _plannedSend.Score;
  _plannedSend.TimerId =
      _gameTimer.StartWithoutSave(isSent ? PLANNED_REQUEST_TIME : UNSUCCESSFUL_REQUEST_TIME, false, false);
}

void RatingDoveSender::OnEndGameTimer(int id) {
  if (id == _plannedSend.TimerId) SendNow();
}

}  // namespace game::leaderboards
