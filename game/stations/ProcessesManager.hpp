// Only so many stations work at the same time. Each that does holds a place until its work is done.
#pragma once

#include "engine/base/Log.hpp"
#include "game/stations/StationInstance.hpp"

namespace game::stations {

class ProcessesManager {
 public:
  /// A station holds one place, however much it makes at once.
  void AddProcess(StationInstance&) { engine::NotBuilt("the limit of processes"); }
  void RemoveProcess(StationInstance&) { engine::NotBuilt("the limit of processes"); }
  bool IsLimit() const { return false; }
  int GetCurrent() const { return 0; }
  int GetMax() const { return 0; }
};

/// Offers more places when there are none left.
class ProcessesWindowsStarter {
 public:
  bool IsLimitProcesses() const { return false; }
  /// The window tells of this item, and runs the action again once there is a place.
  void ShowWithRepeat(std::function<void()> /*repeat*/, const std::string& /*item*/) {
    engine::NotBuilt("the limit of processes");
  }
};

}  // namespace game::stations
