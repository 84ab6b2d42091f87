// The player's death: saves the game, shows the fall and loads the game-over scene.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/hud/ScreenEffects.hpp"
#include "game/player/DropFromPlayerManager.hpp"
#include "game/player/EffectsManager.hpp"
#include "game/player/MovementController.hpp"
#include "game/player/ScoreItemsForGameOver.hpp"
#include "game/save/SaveGameManager.hpp"

namespace game::player {

class DeathController {
 public:
  DeathController();

 private:
  void OnDie(std::string kind);
  void Keep(save::PlayerJson& player, const std::string& kind);
  void DeathAnimation();
  void EnableDeathAnimation();
  void OnKill();

  core::LevelManager& _levels = engine::Bound();
  save::SaveGameManager& _saveGame = engine::Bound();
  core::StatisticsManager& _statistics = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  core::StatisticsSet& _statisticsSet = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  construction::ReplaceSignals& _replace = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  MovementController& _movement = engine::Bound();
  DropFromPlayerManager& _drops = engine::Bound();
  engine::Ref<Movement> _body = engine::Bound<Movement*>();
  ScoreItemsForGameOver& _items = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ICharacteristicManager& _characteristics = engine::Bound();
  EffectsManager& _effects = engine::Bound();
  engine::Ref<hud::Shading> _shading = engine::Bound();
  world::WorldTimeManager& _worldTime = engine::Bound();
};

}  // namespace game::player
