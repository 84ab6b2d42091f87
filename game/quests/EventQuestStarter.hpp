// Starts quests by what happens, and knows from them how far the player has come.
#pragma once

#include "engine/base/Lasting.hpp"

namespace game::quests {

class EventQuestStarter {
 public:
  static inline engine::Lasting<bool> TutorialDone{false};
  static inline engine::Lasting<bool> START_BACKPACK_QUEST_ALREADY_WAS{false};
  static inline engine::Lasting<bool> IS_END_RADAR_QUEST{false};
};

}  // namespace game::quests
