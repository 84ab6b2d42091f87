// Chests that open by themselves after a while.
#pragma once

#include <string>

#include "engine/base/Log.hpp"

namespace game::progression {

class TimeDropManager {
 public:
  // In seconds.
  int GetRemainingTime(const std::string& /*unique*/) const {
    engine::NotBuilt("chests that open in time");
    return 0;
  }
  int GetDuration(const std::string& /*unique*/) const { return 0; }
};

}  // namespace game::progression
