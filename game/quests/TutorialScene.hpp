// Shows in the world what the first quests are about.
#pragma once

#include <string>

#include "engine/base/Log.hpp"

namespace game::quests {

struct TutorialScene {
  /// The player has found what it points at.
  static void DeleteArrow(const std::string&) { engine::NotBuilt("arrows over what the first quests need"); }
};

}  // namespace game::quests
