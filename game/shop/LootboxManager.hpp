// Opens boxes with prizes nobody knows before.
#pragma once

#include "engine/base/Log.hpp"

namespace game::shop {

class LootboxManager {
 public:
  /// Forgets the prizes drawn so far.
  void InitRandom() { engine::NotBuilt("boxes with prizes"); }
};

}  // namespace game::shop
