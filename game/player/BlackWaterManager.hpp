// Black water brings a dead player back to life with everything they carried. Each return costs one portion.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"
#include "game/save/StartIngridients.hpp"

namespace game::player {

class BlackWaterManager {
 public:
  BlackWaterManager()
      : _blackWater(
            _dataService.GetInt(SAVE_KEY, engine::Bound<const save::StartIngridients>().StartBlackWater)) {}

  int BlackWater() const { return _blackWater; }
  bool IsWaterEnough() const { return _blackWater > 0; }
  /// Takes one portion. The caller stores the new amount together with the resurrection.
  void GetWaterForResurrection() { _dataService.SetInt(SAVE_KEY, --_blackWater); }
  void Add(int amount) {
    _blackWater += amount;
    Save();
  }
  void Save() {
    _dataService.SetInt(SAVE_KEY, _blackWater);
    _dataService.Save(false);
  }

 private:
  static constexpr const char* SAVE_KEY = "what.the.shit";

  core::IDataService& _dataService = engine::Bound();
  int _blackWater;
};

}  // namespace game::player
