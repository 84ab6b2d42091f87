// The game's only road to purchases for real money.
#pragma once

#include "engine/base/Log.hpp"

namespace game::store {

class MarketController {
 public:
  /// Connects to the store; nobody waits for it.
  void Initialize() { engine::NotBuilt("the store"); }
};

}  // namespace game::store
