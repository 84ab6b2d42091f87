// How fast one travels over the map, and what it costs to hurry.
#pragma once

#include "game/map/PathwaySignals.hpp"

namespace game::map {

struct EnergyData {
  float Speed = 1, SpeedUp = 1, SpeedDove = 1;  // units of the map a second
  float TimeToEnergyKoef = 1;                   // energy for each second that is left
  int Min = 0, Max = 100;                       // of a price
  FIELDS(EnergyData, Speed, SpeedUp, SpeedDove, TimeToEnergyKoef, Min, Max)

  core::Ticks GetTicksForPath(PathOwner owner, float length, bool speedUp) const;
  int GetNeedEnergy(core::Ticks left) const;
};

}  // namespace game::map
