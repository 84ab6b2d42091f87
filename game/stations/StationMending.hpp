// What an older or a damaged save says of a station is made to fit the station as it is now.
#pragma once

#include "game/stations/StationInstance.hpp"

namespace game::stations {

/// The station has begun. Answers the things for which it has no place any more.
std::vector<core::Ingredient> Mend(StationInstance& station);

}  // namespace game::stations
