// Level, health, hunger and thirst at the top of the play screen and of the big windows.
#pragma once

#include "game/hud/HudPanelManager.hpp"
#include "game/windows/UnbuiltPanel.hpp"

namespace game::hud {

class HealthManager : public windows::UnbuiltPanel<IHud> {
 public:
  std::string Uid() const override { return "Health"; }
};

}  // namespace game::hud
