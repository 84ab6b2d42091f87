#pragma once

#include <string>

namespace game::stations {

/// When a station will be done with something.
struct StationWithTime {
  std::string Station;  // its type
  int Seconds = 0;
  std::string Receipt = "";  // the item that it makes
};

}  // namespace game::stations
