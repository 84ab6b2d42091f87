#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/stations/Stations.hpp"

namespace game::stations {

/// Some stations that make one thing after the other once had four places side by side. What lay in those,
/// done or not, is ready in the new ones.
class ConverterFromStationUpgradableToSequence {
 public:
  /// Before the station's entries are read. Answers what it no longer makes.
  std::vector<core::Ingredient> Convert(const Station& type, const std::string& uid);

 private:
  std::vector<std::int64_t> TakeStates(const std::string& uid);

  items::ContainersFactory& _factory = engine::Bound();
};

}  // namespace game::stations
