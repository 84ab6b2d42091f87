// Advertisements between two scenes.
#pragma once

namespace game::store {

class InterstitialController {
 public:
  void PreloadInBackpack() {}
};

}  // namespace game::store
