#include "game/map/EnergyData.hpp"

#include <algorithm>
#include <cmath>

namespace game::map {

core::Ticks EnergyData::GetTicksForPath(PathOwner owner, float length, bool speedUp) const {
  const float speed = speedUp ? SpeedUp : owner == PathOwner::PlayerDove ? SpeedDove : Speed;
  return core::BaseTimeProvider::GetTicks(double{length / speed});
}

int EnergyData::GetNeedEnergyFromSecond(std::int64_t seconds) const {
  const float price = std::clamp(TimeToEnergyKoef * static_cast<float>(seconds), static_cast<float>(Min),
                                 static_cast<float>(Max));
  return static_cast<int>(std::nearbyint(price));
}

}  // namespace game::map
