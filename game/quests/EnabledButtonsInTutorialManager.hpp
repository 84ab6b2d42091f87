// Lets a press act unless a lesson is about other buttons.
#pragma once

#include "engine/base/Log.hpp"
#include "game/hud/ControlButtons.hpp"

namespace game::quests {

class EnabledButtonsInTutorialManager {
 public:
  void CheckAndExecute(const hud::SpecialButtonValue& value) {
    engine::NotBuilt("lessons that allow only some buttons");
    ui::Do(value.ButtonAction);
  }
};

}  // namespace game::quests
