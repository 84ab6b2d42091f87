// Advertisements between two scenes.
#pragma once

#include "engine/base/Log.hpp"

namespace game::store {

class InterstitialController {
 public:
  void PreloadInBackpack() { engine::NotBuilt("advertisements between scenes"); }
};

}  // namespace game::store
