#pragma once

#include "engine/base/Lasting.hpp"

namespace game::construction {

/// What building asks about the chosen construction.
struct BeautifulBuildManager {
  static inline engine::Lasting<bool> IsEnoughResForBuild{true};  // the player can pay for it
  static inline engine::Lasting<bool> IsConditionsMet{true};      // level and buildings allow it
};

}  // namespace game::construction
