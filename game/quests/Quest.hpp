// What the table of quests tells of one.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "engine/base/Names.hpp"
#include "game/core/Ingredient.hpp"

namespace game::quests {

enum class QuestTabType { Normal, Daily };

/// What a step is about.
struct QuestType {
  enum class Kind { Other, Island, Build, BuildInStation, Anchor, Last, Superbox, Main, Diary };

  Kind Type = Kind::Other;
  std::string Parameter;  // such as the island, or a marker and a recipe: "Workshop,Nails"
  FIELDS(QuestType, Type, Parameter)
};
NAMES(QuestType::Kind, Other, Island, Build, BuildInStation, Anchor, Last, Superbox, Main, Diary)

struct Quest {
  std::string Uid;
  std::vector<QuestType> QuestTypes;
  QuestTabType Tab = QuestTabType::Normal;  // in the journal
  std::string Analytics;                    // its name there
  bool Quiet = false;                       // the screen shows nothing of it
  std::vector<core::Ingredient> Rewards;
  FIELDS(Quest, Uid, QuestTypes, Tab, Analytics, Quiet, Rewards)
};

}  // namespace game::quests
