// How quests lie in a save.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"

namespace game::quests {

/// Under "save.started.event.quests": every event quest that ever began.
struct QuestsForSave {
  std::vector<std::string> Quests;
  FIELDS(QuestsForSave, Quests)
};

/// Under "Quests.Progress": those that run. The names are short because there are many.
struct QuestsJson {
  struct Condition {
    std::string K, I;  // the statistic, the icon
    double V = 0;      // what the statistic was at the start
    bool A = false;
    FIELDS(Condition, K, I, V, A)
  };
  struct Step {
    int Type = 0;
    std::string Parameter;
    FIELDS(Step, Type, Parameter)
  };
  struct JsonQuestEntry {
    std::string U;  // the quest
    std::vector<Condition> I;
    int S = 0;  // how far it is
    std::vector<Step> Qt;
    std::vector<std::string> InIt;  // the objects it is about
    bool Is = false;                // it was shown
    std::string Ic, ES;             // the icon, the event that began it
    FIELDS(JsonQuestEntry, U, I, S, Qt, InIt, Is, Ic, ES)
  };

  std::vector<JsonQuestEntry> Quests;
  FIELDS(QuestsJson, Quests)
};

}  // namespace game::quests
