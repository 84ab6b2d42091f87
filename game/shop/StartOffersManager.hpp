// Offers that a player sees soon after the start.
#pragma once

#include "engine/base/Lasting.hpp"

namespace game::shop {

struct StartOffersManager {
  /// The game has just been started, and none was shown yet.
  static inline engine::Lasting<bool> FirstStart{false};
};

}  // namespace game::shop
