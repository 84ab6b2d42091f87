#include "game/stations/StationManager.hpp"

namespace game::stations {

std::vector<StationInstance*> StationManager::FindStations(const std::string& type) const {
  std::vector<StationInstance*> found;
  for (const auto& station : _stations)
    if (station->Name() == type) found.push_back(station.get());
  return found;
}

std::vector<StationInstance*> StationManager::FindInstancesByKind(const std::string& kind) const {
  std::vector<StationInstance*> found;
  for (const auto& station : _stations)
    if (station->Kind() == kind) found.push_back(station.get());
  return found;
}

StationInstance* StationManager::FindInstance(const std::string& uid) const {
  for (const auto& station : _stations)
    if (station->Uid == uid) return station.get();
  return nullptr;
}

}  // namespace game::stations
