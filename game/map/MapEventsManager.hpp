// Events at places of the map, which run for a while and end with a reward.
#pragma once

#include "game/save/DataService.hpp"

namespace game::map {

class MapEventsManager {
 public:
  explicit MapEventsManager(save::IDataService& dataService) : _dataService(dataService) {}

  void Clear() { _dataService.Delete("Map.Events"); }

 private:
  save::IDataService& _dataService;
};

}  // namespace game::map
