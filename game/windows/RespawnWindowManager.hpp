// Carries out the way back that a dead player has chosen: keeps the choice and enters the game scene, which
// revives them.
#pragma once

#include "game/analytics/AnalyticsManager.hpp"
#include "game/core/LevelManager.hpp"
#include "game/player/PlayerManager.hpp"

namespace game::windows {

class RespawnWindowManager {
 public:
  RespawnWindowManager(player::PlayerManager& players, core::LevelManager& levels, core::IDataService& data,
                       analytics::AnalyticsManager& analytics)
      : _players(players), _levels(levels), _data(data), _analytics(analytics) {}

  void OnNewGame();  // for nothing, and without the things
  void OnPaid();     // for black water

 private:
  void Return(save::RespawnType type, const std::string& name);

  player::PlayerManager& _players;
  core::LevelManager& _levels;
  core::IDataService& _data;
  analytics::AnalyticsManager& _analytics;
};

}  // namespace game::windows
