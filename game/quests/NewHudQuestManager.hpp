// The button of the play screen that leads to quests and diary.
#pragma once

#include "engine/base/Log.hpp"

namespace game::quests {

class NewHudQuestManager {
 public:
  /// Opens the diary at the record that was found last.
  void OnDiary() { engine::NotBuilt("the diary"); }
};

}  // namespace game::quests
