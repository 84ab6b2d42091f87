// How the player comes into the game scene: newborn, back from death or as they left it.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/map/MapEventsManager.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/save/LifeItems.hpp"
#include "game/save/PlayerPlace.hpp"
#include "game/save/SavedDove.hpp"
#include "game/save/SavedStatuses.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/world/WorldTimeManager.hpp"

namespace game::save {

class PlayerLife {
 public:
  enum class Begin {
    Nothing,  // the player is dead and has yet to choose a way back
    Created,
    Respawned,
    Loaded
  };

  PlayerLife(player::PlayerManager& players, SavedStatuses& statuses, LifeItems& items, SavedDove& dove,
             PlayerPlace& place, world::WorldTimeManager& worldTime, map::PlayerPositionManager& mapPosition,
             map::MapEventsManager& mapEvents, analytics::AnalyticsPoldra& analytics,
             core::StatisticsInc& statisticsInc, core::PlayerBackpackActivate& backpackActivate,
             core::DublonSignals& dublons);

  Begin Load();

 private:
  void Create();
  void CreateSandbox();
  void Respawn(PlayerJson& player);
  void Continue(PlayerJson& player);

  player::PlayerManager& _players;
  SavedStatuses& _statuses;
  LifeItems& _items;
  SavedDove& _dove;
  PlayerPlace& _place;
  world::WorldTimeManager& _worldTime;
  map::PlayerPositionManager& _mapPosition;
  map::MapEventsManager& _mapEvents;
  analytics::AnalyticsPoldra& _analytics;
  core::StatisticsInc& _statisticsInc;
  core::PlayerBackpackActivate& _backpackActivate;
  core::DublonSignals& _dublons;
};

}  // namespace game::save
