// Shows finished quests and achievements on the play screen, one after the other.
#pragma once

#include <string>

#include "engine/base/Lasting.hpp"
#include "game/quests/Quest.hpp"

namespace game::quests {

class QuestAlertsQueue {
 public:
  // What was told last; at most one of them is there.
  static inline engine::Lasting<const Quest*> ShowQuest{nullptr};
  static inline engine::Lasting<std::string> ShowAchievement{};
};

}  // namespace game::quests
