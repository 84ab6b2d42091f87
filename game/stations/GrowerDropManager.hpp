// Lets the player harvest plants that grew in a planter on the dove, blow by blow, as on an island.
#pragma once

#include "game/core/CraftSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/stations/StationClose.hpp"
#include "game/stations/StationManager.hpp"
#include "game/world/ResOnIslandData.hpp"

namespace game::stations {

class GrowerDropManager {
 public:
  GrowerDropManager();

 private:
  struct DropGrowValue {
    std::string Uid;     // of the station
    std::string Recipe;  // the plant's recipe, and also the uid of the plant's resource
    int MaxHits = 0, CurrentHits = 0;
    int RemainingRes = 0;
    FIELDS(DropGrowValue, Uid, Recipe, MaxHits, CurrentHits, RemainingRes)
  };
  struct DropGrowList {
    std::vector<DropGrowValue> Data;
    FIELDS(DropGrowList, Data)
  };

  void OnClick(StationInstance& station);
  DropGrowValue& Find(const StationInstance& station);
  const world::Res& GetInfo(const std::string& recipe) const;
  void OnDropped(StationInstance& station);

  core::IDataService& _dataService = engine::Bound();
  const world::ResOnIslandData& _resources = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  player::PlayerManager& _playerManager = engine::Bound();
  StationClose& _stationClose = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  DropGrowList _data;
};

}  // namespace game::stations
