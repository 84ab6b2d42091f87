// How far the stations on the dove are with their work.
#pragma once

#include "engine/base/Log.hpp"
#include "engine/scene/Object.hpp"

namespace game::hud {

class StationProgressManager {
 public:
  /// Of what a station grows: from 0 to 1.
  float GetGrowProgress(const engine::Object* /*station*/) {
    engine::NotBuilt("the progress of stations");
    return 0;
  }
};

}  // namespace game::hud
