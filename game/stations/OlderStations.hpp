#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/stations/Stations.hpp"

namespace game::stations {

/// Converts older saves, in which some stations of the kind "Sequence" had four places side by side. What lay
/// in those places, done or not, is ready now.
class ConverterFromStationUpgradableToSequence {
 public:
  /// To be called before the station's entries are read. Returns the items that the station doesn't keep.
  std::vector<core::Ingredient> Convert(const Station& type, const std::string& uid);

 private:
  std::vector<std::int64_t> TakeStates(const std::string& uid);

  items::ContainersFactory& _factory = engine::Bound();
};

}  // namespace game::stations
