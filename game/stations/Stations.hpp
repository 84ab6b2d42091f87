// What workshops make.
#pragma once

#include "game/stations/StationRecipe.hpp"

namespace game::stations {

class Stations {
 public:
  /// The first workshop whose recipe is known for this item, or "".
  std::string GetStationWithResult(const std::string& itemUid) const;

  /// Leaves out recipes with an item that nobody knows, which the log tells.
  void AfterLoad();

 private:
  struct Row : StationRecipe {
    std::string Station;
    int Duration = 0;  // seconds
    FIELDS_AFTER(StationRecipe, Row, Station, Duration)
  };

  std::vector<Row> Recipes;
  FIELDS(Stations, Recipes)
};

}  // namespace game::stations
