// How the player comes into the game scene: into a new life, back from death, or back into a saved game.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/map/MapEventsManager.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/save/LifeItems.hpp"
#include "game/save/SavedDove.hpp"
#include "game/save/SavedPlayerPosition.hpp"
#include "game/save/SavedStatuses.hpp"
#include "game/world/WorldTimeManager.hpp"

namespace game::save {

class LifeLoader {
 public:
  enum class Result {
    Nothing,  // the player is dead and has yet to choose a way back
    Created,
    Respawned,
    Loaded
  };

  Result Load();

 private:
  void Create();
  void CreateSandbox();
  void Respawn(PlayerJson& player);
  void TellHomecoming();  // after a death far from home
  void Continue(PlayerJson& player);

  player::PlayerManager& _players = engine::Bound();
  SavedStatuses& _statuses = engine::Bound();
  LifeItems& _items = engine::Bound();
  SavedDove& _dove = engine::Bound();
  SavedPlayerPosition& _savedPosition = engine::Bound();
  world::WorldTimeManager& _worldTime = engine::Bound();
  map::PlayerPositionManager& _mapPosition = engine::Bound();
  map::MapEventsManager& _mapEvents = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::PlayerBackpackActivate& _backpackActivate = engine::Bound();
  core::DublonSignals& _dublons = engine::Bound();
};

}  // namespace game::save
