// What the table of quests tells of one.
#pragma once

#include <string>

#include "engine/base/Fields.hpp"

namespace game::quests {

enum class QuestTabType { Normal, Daily };

struct Quest {
  std::string Uid;
  QuestTabType Tab = QuestTabType::Normal;  // in the journal
  std::string Analytics;                    // its name there
  FIELDS(Quest, Uid, Tab, Analytics)
};

}  // namespace game::quests
