// The stations that stand on the dove.
#pragma once

#include "engine/base/Log.hpp"
#include "game/stations/StationClose.hpp"
#include "game/stations/StationInstance.hpp"
#include "game/stations/UIStationComponent.hpp"

namespace game::stations {

class StationManager {
 public:
  StationInstance* Current = nullptr;  // the one whose window is open, or was opened last

  /// Every one of that type, such as "SmallChest".
  std::vector<StationInstance*> FindStations(const std::string& type) const;
  /// Every one of that kind, such as "ChestExtendable".
  std::vector<StationInstance*> FindInstancesByKind(const std::string& kind) const;
  StationInstance* FindInstance(const std::string& uid) const;  // none when it doesn't stand
  const std::vector<std::unique_ptr<StationInstance>>& GetAllStations() const { return _stations; }

  /// Brings a station to life that was just built or loaded.
  void InitializeStation(UIStationComponent&) { engine::NotBuilt("stations"); }

  /// Opens the first of that type, with a recipe chosen.
  void Open(const std::string& /*type*/, const std::string& /*recipe*/) { engine::NotBuilt("stations"); }
  void OpenInstance(StationInstance&, const std::string& /*recipe*/) { engine::NotBuilt("stations"); }

 private:
  std::vector<std::unique_ptr<StationInstance>> _stations;  // in the order in which they came
};

}  // namespace game::stations
