// How fast one travels over the map, and what it costs to hurry.
#pragma once

#include "game/map/PathCalculator.hpp"
#include "game/map/PathwaySignals.hpp"

namespace game::map {

struct EnergyData {
  float Speed = 1, SpeedUp = 1, SpeedDove = 1;  // units of the map a second
  float TimeToEnergyKoef = 1;                   // energy for each second that is left
  int Min = 0, Max = 100;                       // limits of the price in energy
  FIELDS(EnergyData, Speed, SpeedUp, SpeedDove, TimeToEnergyKoef, Min, Max)

  core::Ticks GetTicksForPath(PathOwner owner, float length, bool speedUp) const;
  int GetNeedEnergyFromSecond(std::int64_t seconds) const;
  int GetNeedEnergy(core::Ticks left) const {
    return GetNeedEnergyFromSecond(core::BaseTimeProvider::GetSecond(left));
  }
  int GetNeedEnergy(const std::vector<glm::vec3>& way) const {  // for the whole way
    return GetNeedEnergyFromSecond(static_cast<std::int64_t>(PathCalculator(way).GetFullLength() / Speed));
  }
  float GetUpSpeedKoef() const { return Speed / SpeedUp; }  // a hurry takes this part of the usual time
};

}  // namespace game::map
