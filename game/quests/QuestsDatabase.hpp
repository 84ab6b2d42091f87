// All quests of the game, and the signals that one has moved on.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/container/Signal.hpp"
#include "game/quests/Quest.hpp"

namespace game::quests {

struct QuestStepStart : engine::Signal<std::string, int> {};  // which quest, which of its steps
struct QuestDone : engine::Signal<> {};

class QuestsDatabase {
 public:
  /// None when it is unknown.
  const Quest* Get(const std::string& uid) const {
    const auto quest =
        std::find_if(_quests.begin(), _quests.end(), [&](const Quest& each) { return each.Uid == uid; });
    return quest == _quests.end() ? nullptr : &*quest;
  }

 private:
  std::vector<Quest> _quests;
  FIELDS(QuestsDatabase, _quests)
};

}  // namespace game::quests
