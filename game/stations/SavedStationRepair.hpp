// Repairs what an older or a damaged save says of a station.
#pragma once

#include "game/stations/StationInstance.hpp"

namespace game::stations {

/// To be called after `Begin`. Returns the things for which the station has no place any more.
std::vector<core::Ingredient> RepairSavedStation(StationInstance& station);

}  // namespace game::stations
