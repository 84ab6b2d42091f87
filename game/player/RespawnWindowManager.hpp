// Carries out the way back that a dead player has chosen: keeps the choice and enters the game scene, which
// revives them.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/core/LevelManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/player/ScoreItemsForGameOver.hpp"

namespace game::player {

class RespawnWindowManager {
 public:
  void OnNewGame();  // for nothing, and without the things
  void OnPaid();     // for black water
  /// What was at stake at the last death.
  ScoreItemsForGameOver::ItemsForGameOver GetItemsForGameOver() const {
    return _data.GetObject(ScoreItemsForGameOver::SAVE_KEY, ScoreItemsForGameOver::ItemsForGameOver());
  }

 private:
  void Return(save::RespawnType type, const std::string& name);

  PlayerManager& _players = engine::Bound();
  core::LevelManager& _levels = engine::Bound();
  core::IDataService& _data = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
};

}  // namespace game::player
