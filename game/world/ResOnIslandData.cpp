#include "game/world/ResOnIslandData.hpp"

#include "engine/base/Random.hpp"

namespace game::world {

auto Res::GetRandomRes() const -> DropContainers::ItemWithQuantity {
  int sum = 0;
  for (const DropsInRes& drop : Drops) sum += drop.Probality;
  int drawn = engine::Chance().Int(0, sum + 1);
  for (const DropsInRes& drop : Drops) {
    drawn -= drop.Probality;
    if (drawn <= 0) return {drop.Item, engine::Chance().Int(drop.Min, drop.Max + 1)};
  }
  return {};
}

}  // namespace game::world
