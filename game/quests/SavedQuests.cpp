#include "game/quests/SavedQuests.hpp"

#include <algorithm>

namespace game::quests {

QuestsJson ToJson(const QuestEntries& entries) {
  QuestsJson saved;
  for (const QuestEntry& entry : entries) {
    auto& quest = saved.Quests.emplace_back();
    quest = {.U = entry.Uid,
             .S = entry.State,
             .Qt = entry.QuestTypes,
             .InIt = entry.InterObjects,
             .Is = entry.IsShowed,
             .Ic = entry.Icon,
             .ES = entry.EventStart.empty() ? "" : entry.EventStart.front()};
    for (const ConditionEntry& condition : entry.Conditions)
      quest.I.push_back({condition.Key, condition.Icon, condition.Value, condition.IsAnalized});
  }
  return saved;
}

std::optional<QuestEntry> FromJson(const QuestsJson::JsonQuestEntry& saved, const Quest& quest,
                                   const QuestCounter& counter) {
  if (!saved.Qt || !saved.InIt) return std::nullopt;
  QuestEntry entry(quest);
  entry.State = saved.S;
  entry.QuestTypes = *saved.Qt;
  entry.InterObjects = *saved.InIt;
  entry.IsShowed = saved.Is;
  entry.Icon = saved.Ic;
  entry.EventStart.clear();
  for (size_t place = 0; place < entry.Conditions.size(); ++place) {
    ConditionEntry& condition = entry.Conditions[place];
    const QuestConditionEntry& told = quest.Conditions[place];
    condition.Icon = told.KeyIcon;
    condition.Value = counter.Baseline(told);
    const auto known = std::ranges::find(saved.I, condition.Key, &QuestsJson::Condition::K);
    if (known == saved.I.end()) {  // the quest asks for something else by now
      entry.Icon = quest.QuestIcon;
      entry.QuestTypes = quest.QuestTypes;
      continue;
    }
    condition.Icon = known->I;
    condition.Value = std::min(condition.Value, known->V);  // the statistic may have begun anew
    condition.IsAnalized = known->A;
  }
  return entry;
}

}  // namespace game::quests
