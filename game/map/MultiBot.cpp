#include "game/map/MultiBot.hpp"

#include <algorithm>

#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"
#include "game/items/Items.hpp"

namespace game::map {

int DurabilityRange::Draw(const items::Items& items, const std::string& uid) const {
  int least = MinDurability ? MinDurability : 1, most = MaxDurability ? MaxDurability : 100;
  if (most < least) least = 1, most = 100;
  const int whole = std::max(1, items.Get(uid).Durability);
  return std::clamp(static_cast<int>(engine::Round(engine::Chance().Int(least, most + 1) / 100.0 * whole)), 1,
                    whole);
}

std::vector<int> BotClothSet::GetRandomDurability(const items::Items& items) const {
  std::vector<int> durabilities;
  for (const std::string& uid : Cloth) durabilities.push_back(Draw(items, uid));
  return durabilities;
}

}  // namespace game::map
