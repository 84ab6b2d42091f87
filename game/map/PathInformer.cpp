#include "game/map/PathInformer.hpp"

#include <cmath>

#include "game/progression/SkillEffectsManager.hpp"

namespace game::map {

PathInfo PathInformer::GetInfo(PathOwner owner, const core::MapPoint& start, const core::MapPoint& finish) {
  using progression::SkillEffectsManager, progression::SkillEffectType;
  const float skill = SkillEffectsManager::GetSkillEffectCoefFromDictionary(SkillEffectType::FastSwim);
  const float length = _pathFinder.FindPath(start, finish).GetFullLength();
  const auto seconds = [&](core::Ticks ticks) {
    return static_cast<int>(std::nearbyint(skill * core::BaseTimeProvider::GetSecond(ticks)));
  };
  const core::Ticks usual = _energyData.GetTicksForPath(owner, length, false);
  return {.PathSecond = seconds(usual),
          .SpeedUpSecond = seconds(_energyData.GetTicksForPath(owner, length, true)),
          .EnergyForSpeedUp = _energyData.GetNeedEnergy(usual)};
}

}  // namespace game::map
