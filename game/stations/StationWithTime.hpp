#pragma once

#include <string>

namespace game::stations {

/// How long a station still needs for its products or its upgrade, or a net until it is full.
struct StationWithTime {
  std::string Station;  // the station's type
  int Seconds = 0;
  std::string Receipt = "";  // the product, or ""
};

}  // namespace game::stations
