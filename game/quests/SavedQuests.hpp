// How quests lie in a save.
#pragma once

#include "game/quests/QuestCounter.hpp"

namespace game::quests {

/// Under "save.started.event.quests": every quest that a statistic has started in this life.
struct QuestsForSave {
  std::vector<std::string> Quests;
  FIELDS(QuestsForSave, Quests)
};

/// Under "Quests.Progress": the running quests. The names are short because there are many.
struct QuestsJson {
  struct Condition {
    std::string K, I;  // the statistic, the icon
    double V = 0;      // what the statistic was at the start
    bool A = false;
    FIELDS(Condition, K, I, V, A)
  };
  struct JsonQuestEntry {
    std::string U;  // the quest
    std::vector<Condition> I;
    QuestState S = QuestState::None;
    std::optional<std::vector<QuestType>> Qt;
    std::optional<std::vector<std::string>> InIt;  // the objects that the quest is about
    bool Is = false;                               // whether the quest was shown
    std::string Ic, ES;                            // the icon, the first event that can start the quest
    FIELDS(JsonQuestEntry, U, I, S, Qt, InIt, Is, Ic, ES)
  };

  std::vector<JsonQuestEntry> Quests;
  FIELDS(QuestsJson, Quests)
};

QuestsJson ToJson(const QuestEntries& entries);
/// None if the record isn't whole. The conditions are those of the table. A condition that the save doesn't
/// know begins now.
std::optional<QuestEntry> FromJson(const QuestsJson::JsonQuestEntry& saved, const Quest& quest,
                                   const QuestCounter& counter);

}  // namespace game::quests
