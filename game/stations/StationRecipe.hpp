// What a station can make out of what.
#pragma once

#include "game/items/Items.hpp"

namespace game::stations {

struct StationRecipe {
  std::string Uid;
  int Level = 0;        // the station's, from 1
  int SpeedUpTime = 0;  // seconds that a film takes off
  std::vector<core::Ingredient> Consume;
  std::vector<core::Ingredient> Result;  // the first is what it is known for
  int CatcherProbability = 0;
  FIELDS(StationRecipe, Uid, Level, SpeedUpTime, Consume, Result, CatcherProbability)
};

}  // namespace game::stations
