#pragma once

#include "game/windows/UnbuiltPopup.hpp"

namespace game::hud {

/// Takes a picture of the dove.
class PhotoModeManager : public windows::UnbuiltPopup<int> {
 public:
  using UnbuiltPopup::UnbuiltPopup;
  void Show() override { engine::NotBuilt("photos"); }
};

}  // namespace game::hud
