// All quests of the game, and the signals that one has moved on.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/container/Signal.hpp"
#include "game/quests/Quest.hpp"

namespace game::quests {

struct QuestStepStart : engine::Signal<std::string, int> {};  // which quest, which of its steps
struct QuestDone : engine::Signal<> {};

/// What a quest pays those players who are given the premium currency for quests.
struct QuestsDublonValue {
  std::string Uid;
  int Dublon = 0;
  FIELDS(QuestsDublonValue, Uid, Dublon)
};

class QuestsDatabase {
 public:
  /// None when it is unknown.
  const Quest* Get(const std::string& uid) const {
    const auto quest =
        std::find_if(_quests.begin(), _quests.end(), [&](const Quest& each) { return each.Uid == uid; });
    return quest == _quests.end() ? nullptr : &*quest;
  }
  /// 0 when it pays none.
  int GetAbTestDublon(const std::string& uid) const {
    const auto value = std::ranges::find(_abTestDublons, uid, &QuestsDublonValue::Uid);
    return value == _abTestDublons.end() ? 0 : value->Dublon;
  }

 private:
  std::vector<Quest> _quests;
  std::vector<QuestsDublonValue> _abTestDublons;
  FIELDS(QuestsDatabase, _quests, _abTestDublons)
};

}  // namespace game::quests
