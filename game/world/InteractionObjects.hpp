// What can be used on islands and in bunkers, step by step: a row for each in the table "interactions".
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "game/core/Ingredient.hpp"

namespace game::world {

enum class InteractionRules {
  NothingDo,
  Take,       // the thing takes items
  Give,       // the thing gives items, perhaps for others
  EnterArea,  // done once the player has come near
  Dialog,
  PopUp,       // a notice; the step stays
  LongUnlock,  // wants items, perhaps over several visits; the step stays
  JustEvent
};
NAMES(InteractionRules, NothingDo, Take, Give, EnterArea, Dialog, PopUp, LongUnlock, JustEvent)

struct EventsByRules {
  InteractionRules Rule = InteractionRules::NothingDo;
  std::string Have;     // what the player gives in an exchange: "SpiderSilk/3,Rope"
  std::string Event;    // by the rule: such a list, a row of the alerts, a long unlock or a statistic
  int Repeat = 1;       // how often the step is done before the next one
  std::string Picture;  // an icon
  std::string ButtonKey;
  FIELDS(EventsByRules, Rule, Have, Event, Repeat, Picture, ButtonKey)
};

struct InteractionObject {
  std::string Uid;           // also of its texts "Name" and "Description"
  std::string Marker;        // "Dot" or "Icon"; "": no mark, unless the story adds one
  float MarkerDistance = 0;  // metres from which the mark shows
  std::vector<EventsByRules> Events;
  FIELDS(InteractionObject, Uid, Marker, MarkerDistance, Events)
};

class InteractionObjectsModel {
 public:
  /// Null, and a line in the log, for an unknown uid.
  const InteractionObject* Get(const std::string& uid) const;
  bool Contains(const std::string& uid) const {
    return std::ranges::count(_objects, uid, &InteractionObject::Uid) > 0;
  }
  /// Reads a list such as "SpiderSilk/3,Rope". Empty, with a line in the log, when something in it is wrong.
  static std::vector<core::Ingredient> ItemsOf(const std::string& list);
  /// What the player has to bring for this step.
  static std::vector<core::Ingredient> WantedBy(const EventsByRules& step);

 private:
  std::vector<InteractionObject> _objects;
  FIELDS(InteractionObjectsModel, _objects)
};

}  // namespace game::world
