// A quest, as its row of the table tells it.
#pragma once

#include <string>
#include <vector>

#include "engine/base/EnumNames.hpp"
#include "engine/base/Fields.hpp"
#include "game/core/Ingredient.hpp"
#include "game/core/Statistics.hpp"

namespace game::quests {

enum class QuestTabType { Normal, Daily };
NAMES(QuestTabType, Normal, Daily)

/// Something that the quest is about, such as an island.
struct QuestType {
  enum class Kind { Other, Island, Build, BuildInStation, Anchor, Last, Superbox, Main, Diary };

  Kind Type = Kind::Other;
  std::string Parameter;  // such as the island, or a marker and a recipe: "Workshop,Nails"
  FIELDS(QuestType, Type, Parameter)

  int GetIntParameter() const;  // -1 when it is no number
};
NAMES(QuestType::Kind, Other, Island, Build, BuildInStation, Anchor, Last, Superbox, Main, Diary)

/// What has to happen. Tables write it as "craft.item.Rope:rope-coil:false:false:true:Total:5".
struct QuestConditionEntry {
  std::string Key;  // a statistic, or what the player has to own
  std::string KeyIcon;
  bool IsBaseStep = false;   // this condition alone completes the quest
  bool InInventory = false;  // counts what is owned or built
  bool Visible = true;       // in the journal
  core::ValueKeyEnum ValueKey = core::ValueKeyEnum::Total;
  double Value = 1;  // at least
  FIELDS(QuestConditionEntry, Key, KeyIcon, IsBaseStep, InInventory, Visible, ValueKey, Value)
};

enum class InteractableType { Temp, Permanent, Hide };
NAMES(InteractableType, Temp, Permanent, Hide)

/// Once one of `StatisticEvents` happens, a hand leads from control to control, through whatever windows they
/// are in. Tables write it as "start.quest.Quest2,button.eat.visible:Backpack,EatButton".
struct SelectStep {
  std::vector<std::string> StatisticEvents;
  std::vector<std::string> Controls;  // the hand points at the last control in sight
  InteractableType Type = InteractableType::Temp;
};
void ReadValue(engine::JsonReader& reader, SelectStep& step);

struct Quest {
  std::string Uid;
  std::string QuestIcon;
  bool Message = false;  // the description stays on the screen
  bool Quiet = false;    // hidden from the player
  std::vector<QuestType> QuestTypes;
  std::vector<core::Ingredient> Rewards;
  std::vector<QuestConditionEntry> Conditions;
  std::vector<SelectStep> Interactables;
  std::vector<std::string> InteractionObjects;  // objects in the world that the quest is about
  std::vector<std::string> EventStart;          // statistics that start the quest; ".5" at the end: from 5 on
  std::vector<core::Ingredient> ItemsStarts;    // given at the start, as far as they are missing
  bool IsFreeBuild = false;                     // the first thing to craft costs nothing
  std::string QuestLine;
  bool IsNeedTakePrize = false;  // waits in the journal until the prize is taken
  QuestTabType Tab = QuestTabType::Normal;
  std::string Analytics;                   // the quest's name in the analytics
  bool IsCounter = false;                  // the screen shows how far the quest is
  std::vector<std::string> EnableButtons;  // the only buttons that act during the quest; if empty, all do
  FIELDS(Quest, Uid, QuestIcon, Message, Quiet, QuestTypes, Rewards, Conditions, Interactables,
         InteractionObjects, EventStart, ItemsStarts, IsFreeBuild, QuestLine, IsNeedTakePrize, Tab, Analytics,
         IsCounter, EnableButtons)

  bool HasType(QuestType::Kind kind) const { return FindType(kind); }
  const QuestType* FindType(QuestType::Kind kind) const;  // the first of this kind, or null
  /// The first condition whose key contains `part`, or null.
  const QuestConditionEntry* FindCondition(const std::string& part) const;
};

/// The part of a dotted key, counted from 0, or from the end when negative; "" when there is none.
std::string PartOf(const std::string& key, int place);

}  // namespace game::quests
