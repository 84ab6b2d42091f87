// The way to the skills from the inventory.
#pragma once

#include "engine/base/Log.hpp"
#include "game/ui/Buttons.hpp"

namespace game::progression {

class SkillsButton : public ui::UISimpleButton {
 public:
  void Show() { engine::NotBuilt("skills"); }
};

}  // namespace game::progression
