// How far the player is with the lessons, for services that behave differently until the lessons are over.
#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Lasting.hpp"

namespace game::core {

struct Lessons {
  static inline engine::Lasting<bool> TutorialDone{false};
  static inline engine::OfScene<bool> START_BACKPACK_QUEST_ALREADY_WAS{false};
  static inline engine::OfScene<bool> IS_END_RADAR_QUEST{false};
  static inline engine::OfScene<bool> IS_END_ISLAND_QUESTS{false};
  static inline engine::OfScene<bool> REMOTE_DOVE_MAY_DROP{false};

  /// The quests have been loaded, so what happens can count for them.
  static inline engine::OfScene<bool> IsLoaded{false};
  /// Called each time the quests of this life have been loaded.
  static inline engine::Lasting<std::vector<std::function<void()>>> OnLoad{};
  /// A quest with a message of its own is running: the player is being taught.
  static inline engine::OfScene<bool> IsLesson{false};
  /// The item that the present lesson has the player gather; "" for none.
  static inline engine::OfScene<std::string> LessonItem{};
  /// Stations that a lesson wants opened.
  static inline engine::OfScene<std::vector<std::string>> TutorialStationNeedOpen{};
  /// The lesson with the boxes ashore runs, so the player has to stay on the island.
  static inline engine::OfScene<bool> IslandDropQuest{false};
  /// The boxes of the lesson ashore are still needed.
  static inline engine::OfScene<bool> NeedTutorialDrop{false};
  static inline engine::OfScene<bool> IslandRunQuest{false}, IsNowQuestResBunker{false};
  /// A quest asks the player to search what strangers left behind.
  static inline engine::OfScene<bool> DoveDropQuest{false};
  /// The island to which a quest sends the player; -1 for none.
  static inline engine::OfScene<int> IslandQuest{-1};
  /// What a lesson has the player build for nothing, and how many of it; "" for none. A net of that type
  /// catches at once.
  static inline engine::OfScene<std::string> TutorialStation{};
  static inline engine::OfScene<int> TutorialStationCount{1};
  static inline engine::OfScene<bool> FreeBackpack{false};
  /// Whether a lesson lets the player make `uid` for nothing.
  static bool IsFreeInLesson(const std::string& uid) {
    return !uid.empty() && (uid == *TutorialStation || (FreeBackpack && uid == "StartBackpack"));
  }
  /// Kinds of recipes whose lists don't scroll, so that what a lesson points at stays in view. Nothing fills
  /// it at present.
  static inline engine::OfScene<std::set<std::string>> BlockedElements{};
};

}  // namespace game::core
