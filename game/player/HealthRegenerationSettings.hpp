// How much health a film gives back. A canopy on the dove raises the amount.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/Fields.hpp"

namespace game::player {

struct HealthRegenerationSettings {
  int WithoutCanopy = 0;
  std::vector<int> HealthByLevel;  // of the canopy
  FIELDS(HealthRegenerationSettings, WithoutCanopy, HealthByLevel)

  /// `level` is the canopy's, below 0 without a canopy.
  int GetAmountRegeneration(int level) const {
    if (level < 0 || HealthByLevel.empty()) return WithoutCanopy;
    return HealthByLevel[std::min<size_t>(level, HealthByLevel.size() - 1)];
  }
};

}  // namespace game::player
