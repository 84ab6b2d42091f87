// The end of a life: keeps it as it ended, lets the player fall, and goes on to the game-over scene.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/player/EffectsManager.hpp"
#include "game/player/MovementController.hpp"
#include "game/player/ScoreItemsForGameOver.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/ui/ScreenEffects.hpp"

namespace game::player {

class DeathController {
 public:
  DeathController(core::Die& die, core::LevelManager& levels, save::SaveGameManager& saveGame,
                  core::StatisticsManager& statistics, core::StatisticsInc& statisticsInc,
                  core::StatisticsSet& statisticsSet, core::PlayerLookAt& lookAt,
                  construction::ReplaceSignals& replace, analytics::AnalyticsPoldra& analytics,
                  MovementController& movement, Movement* body, ScoreItemsForGameOver& items,
                  ui::WindowsController& windows, ICharacteristicManager& characteristics,
                  EffectsManager& effects, ui::Shading& shading, world::WorldTimeManager& worldTime);

 private:
  void OnDie(std::string kind);
  void Keep(save::PlayerJson& player, const std::string& kind);
  void DeathAnimation();
  void EnableDeathAnimation();
  void OnKill();

  core::LevelManager& _levels;
  save::SaveGameManager& _saveGame;
  core::StatisticsManager& _statistics;
  core::StatisticsInc& _statisticsInc;
  core::StatisticsSet& _statisticsSet;
  core::PlayerLookAt& _lookAt;
  construction::ReplaceSignals& _replace;
  analytics::AnalyticsPoldra& _analytics;
  MovementController& _movement;
  engine::Ref<Movement> _body;
  ScoreItemsForGameOver& _items;
  ui::WindowsController& _windows;
  ICharacteristicManager& _characteristics;
  EffectsManager& _effects;
  engine::Ref<ui::Shading> _shading;
  world::WorldTimeManager& _worldTime;
};

}  // namespace game::player
