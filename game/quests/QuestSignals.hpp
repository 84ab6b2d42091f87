// How quests come, move on and go. To start a quest, fire `QuestAwake` with its uid.
#pragma once

#include <string>

#include "engine/container/Bound.hpp"
#include "engine/container/Signal.hpp"

namespace game::quests {

struct QuestAwake : engine::Signal<std::string> {};
struct QuestStart : engine::Signal<std::string> {};
struct QuestFinish : engine::Signal<std::string> {};          // ends the quest, as when its prize is taken
struct QuestDone : engine::Signal<std::string> {};            // the quest has ended and leaves the journal
struct QuestChange : engine::Signal<std::string> {};          // the quest's state has changed
struct QuestStepStart : engine::Signal<std::string, int> {};  // 0: the start; 1: the first condition is met
struct QuestRemove : engine::Signal<std::string> {};          // the quest goes without a prize
struct DailyCheck : engine::Signal<> {};                      // new daily quests may be due

struct QuestSignals {
  QuestAwake& Awake = engine::Bound();
  QuestStart& Start = engine::Bound();
  QuestFinish& Finish = engine::Bound();
  QuestDone& Done = engine::Bound();
  QuestChange& Change = engine::Bound();
  quests::QuestStepStart& QuestStepStart = engine::Bound();
  QuestRemove& Remove = engine::Bound();
  quests::DailyCheck& DailyCheck = engine::Bound();
};

}  // namespace game::quests
