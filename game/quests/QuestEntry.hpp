// A running quest, as it is counted and saved.
#pragma once

#include <algorithm>
#include <list>

#include "game/quests/Quest.hpp"

namespace game::quests {

enum class QuestState { None, Awake, Start, Finished, Done };
NAMES(QuestState, None, Awake, Start, Finished, Done)

struct ConditionEntry {
  std::string Key, Icon;
  double Value = 0;  // what the statistic was at the start
  bool IsAnalized = false;
  double Count = 0;  // how far the condition is; not saved
};

struct QuestEntry {
  QuestEntry() = default;
  explicit QuestEntry(const Quest& quest)
      : Row(&quest),
        Uid(quest.Uid),
        QuestTypes(quest.QuestTypes),
        InterObjects(quest.InteractionObjects),
        Icon(quest.QuestIcon),
        EventStart(quest.EventStart),
        QuestLine(quest.QuestLine),
        IsNeedTakePrize(quest.IsNeedTakePrize),
        Tab(quest.Tab) {
    for (const QuestConditionEntry& condition : quest.Conditions)
      Conditions.emplace_back().Key = condition.Key;
  }

  int GetTypeIndex(QuestType::Kind kind) const {  // -1 if the quest has no such type
    const auto type = std::ranges::find(QuestTypes, kind, &QuestType::Type);
    return type == QuestTypes.end() ? -1 : static_cast<int>(type - QuestTypes.begin());
  }
  bool HasType(QuestType::Kind kind) const { return GetTypeIndex(kind) != -1; }

  const Quest* Row = nullptr;  // the table's row; never null while the quest runs
  std::string Uid;
  QuestState State = QuestState::Awake;
  std::vector<ConditionEntry> Conditions;  // in the order of the table
  std::vector<QuestType> QuestTypes;
  std::vector<std::string> InterObjects;
  bool IsShowed = false;
  std::string Icon;
  std::vector<std::string> EventStart;
  std::string QuestLine;
  bool IsNeedTakePrize = false;
  QuestTabType Tab = QuestTabType::Normal;
};

/// A list, so that an entry keeps its address while others come and go.
using QuestEntries = std::list<QuestEntry>;

}  // namespace game::quests
