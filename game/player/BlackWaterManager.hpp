// Black water brings a dead player back with everything they carried; each time takes one.
#pragma once

#include "game/core/DataService.hpp"
#include "game/save/StartIngridients.hpp"

namespace game::player {

class BlackWaterManager {
 public:
  BlackWaterManager(core::IDataService& dataService, const save::StartIngridients& start)
      : _dataService(dataService), _blackWater(dataService.GetInt(SAVE_KEY, start.StartBlackWater)) {}

  int BlackWater() const { return _blackWater; }
  bool IsWaterEnough() const { return _blackWater > 0; }
  void GetWaterForResurrection() { Add(-1); }
  void Add(int amount) {
    _blackWater += amount;
    _dataService.SetInt(SAVE_KEY, _blackWater);
    _dataService.Save(false);
  }

 private:
  static constexpr const char* SAVE_KEY = "what.the.shit";

  core::IDataService& _dataService;
  int _blackWater;
};

}  // namespace game::player
