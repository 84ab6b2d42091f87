// Lets a press act unless a lesson is about other buttons.
#pragma once

#include <string>

#include "engine/base/Log.hpp"
#include "game/ui/Action.hpp"

namespace game::quests {

class EnabledButtonsInTutorialManager {
 public:
  void CheckAndExecute(const std::string& /*button*/, const ui::Action& press) {
    engine::NotBuilt("lessons that allow only some buttons");
    ui::Do(press);
  }
};

}  // namespace game::quests
