// The stations that stand on the dove.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Log.hpp"
#include "game/items/Storage.hpp"
#include "game/stations/StationClose.hpp"
#include "game/stations/UIStationComponent.hpp"

namespace game::stations {

class StationInstance {
 public:
  std::shared_ptr<items::IStorage> StorageInput;
};

class StationManager {
 public:
  StationInstance* Current = nullptr;  // the one whose window is open

  /// Every one of that kind, such as "ChestNormal".
  std::vector<StationInstance*> FindStations(const std::string&) {
    engine::NotBuilt("stations");
    return {};
  }
  /// Opens the window of the first one of that type, with a recipe chosen.
  void Open(const std::string& /*station*/, const std::string& /*recipe*/) { engine::NotBuilt("stations"); }
  /// Brings a station to life that was just built or loaded.
  void InitializeStation(UIStationComponent&) { engine::NotBuilt("stations"); }
};

}  // namespace game::stations
