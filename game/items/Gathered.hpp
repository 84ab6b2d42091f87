// What errands and honours count, whichever way a thing comes into the player's pockets.
#pragma once

#include "game/core/Statistics.hpp"

namespace game::items {

inline void CountGathered(core::StatisticsAdd& statistics, const std::string& item, int quantity) {
  statistics.Fire("item.add." + item, quantity);
  statistics.Fire("achi.collect." + item, quantity);
}

}  // namespace game::items
