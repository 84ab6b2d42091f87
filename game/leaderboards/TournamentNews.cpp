#include "game/leaderboards/TournamentNews.hpp"

#include "game/core/SaveSwitches.hpp"

namespace game::leaderboards {

void TournamentNews::Tick() {
  constexpr double kBetween = 600;  // seconds
  if (engine::clock::Real() < _nextLook || !_situation.IsIdleAtHome()) return;
  _nextLook = engine::clock::Real() + kBetween;
  if (core::SaveSwitches::SandboxEnabled || !_board.IsOrdinaryViewNow()) return;
  _leadersBoardManager.Init(
      [this](TopTableIOResult result) {
        if (result == TopTableIOResult::Ok) LookAtLast();
      },
      true);
}

void TournamentNews::LookAtLast() {
  const int last = _tournamentsManager.LastEndedTournament();
  if (_tournamentsManager.IsTournamentNow() || last == 0 || last == _known) return;
  _leadersBoardManager.GetTournament(
      last, [this, last](const TopTableRows&, const std::optional<TopTableValue>& my, TopTableIOResult) {
        if (!my) return;
        _known = last;
        if (_tournamentsManager.IsPrizeReadyToTake(my->Score)) _alertsShow.Fire("TournamentPrize");
      });
}

}  // namespace game::leaderboards
