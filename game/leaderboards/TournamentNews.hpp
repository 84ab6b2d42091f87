// Tells a player who is at home that a tournament is over and has left them a prize.
#pragma once

#include "engine/base/Clock.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/hud/PlayerSituation.hpp"
#include "game/leaderboards/LeadersBoardManager.hpp"
#include "game/leaderboards/LeadersBoardStation.hpp"

namespace game::leaderboards {

class TournamentNews : public engine::ITickable {
 public:
  void Tick() override;

 private:
  void LookAtLast();

  LeadersBoardManager& _leadersBoardManager = engine::Bound();
  const TournamentsManager& _tournamentsManager = engine::Bound();
  const LeadersBoardStationDefineViewManager& _board = engine::Bound();
  const hud::PlayerSituation& _situation = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  double _nextLook = engine::clock::Real() + 15;  // the player looks around first
  int _known = 0;                                 // the last tournament whose prizes were checked
};

}  // namespace game::leaderboards
