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
  void OnNewGame();  // for free, but the things stay where the player died
  void OnPaid();     // for black water
  /// How many items the last death put at stake.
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
