// Counts a thing that has come into the player's pockets, whichever way, for errands and achievements.
#pragma once

#include "game/core/Statistics.hpp"

namespace game::items {

inline void CountGathered(core::StatisticsAdd& statistics, const std::string& item, int quantity) {
  statistics.Fire("item.add." + item, quantity);
  statistics.Fire("achi.collect." + item, quantity);
}

}  // namespace game::items
