#include "game/construction/NewBuildProxy.hpp"

namespace game::construction {

std::vector<NewBuildFullValue> NewBuildProxyHelper::GetFreeWaterConstructions() const {
  using enum NewConstructionTypes;
  std::vector<NewBuildFullValue> floors = _data.GetAll();
  std::erase_if(floors, [this](const NewBuildFullValue& each) {
    const bool isFloor = each.Type == Floor || each.Type == InWater || each.Type == FloorHalf;
    return !isFloor || IsDataCollide({0.5f, 1.25f, 0.5f}, each.Value.Position, {Ordinary, BigLadder});
  });
  return floors;
}

}  // namespace game::construction
