// All quests of the game.
#pragma once

#include <algorithm>
#include <vector>

#include "game/quests/Quest.hpp"
#include "game/quests/QuestSignals.hpp"

namespace game::quests {

/// What a quest pays to one of the groups in a trial, in the premium currency.
struct QuestsDublonValue {
  std::string Uid;
  int Dublon = 0;
  FIELDS(QuestsDublonValue, Uid, Dublon)
};

class QuestsDatabase {
 public:
  /// Null for an unknown uid.
  const Quest* Get(const std::string& uid) const {
    const auto quest = std::ranges::find(_quests, uid, &Quest::Uid);
    return quest == _quests.end() ? nullptr : &*quest;
  }
  const std::vector<Quest>& GetAll() const { return _quests; }
  void Clear() { _quests.clear(); }
  std::vector<const Quest*> GetEventQuests() const;  // quests that a statistic starts
  std::vector<const Quest*> GetDailyQuests() const;
  /// 0 for a quest that isn't in the trial's table.
  int GetAbTestDublon(const std::string& uid) const {
    const auto value = std::ranges::find(_abTestDublons, uid, &QuestsDublonValue::Uid);
    return value == _abTestDublons.end() ? 0 : value->Dublon;
  }
  /// Whether some quest waits for this statistic.
  bool IsEarning(const std::string& key) const;

  /// Names mistakes in the log. Leaves out a second row of the same quest, and things that are no items.
  void AfterLoad();

 private:
  std::vector<Quest> _quests;
  std::vector<QuestsDublonValue> _abTestDublons;
  FIELDS(QuestsDatabase, _quests, _abTestDublons)
};

}  // namespace game::quests
