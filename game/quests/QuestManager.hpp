#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Lasting.hpp"
#include "engine/base/Log.hpp"

namespace game::quests {

class QuestManager {
 public:
  /// The quests stand, so what happens can count for them.
  static inline engine::Lasting<bool> IsLoaded{false};
  /// What has to happen each time the quests have been loaded.
  static inline engine::Lasting<std::vector<std::function<void()>>> OnLoad{};
  static bool IsActualQuest(const std::string&) {
    engine::NotBuilt("running quests");
    return false;
  }
  /// The player is to catch logs.
  static inline engine::Lasting<bool> TutorialLogQuest{false};
  /// Stations that a lesson wants opened.
  static inline engine::Lasting<std::vector<std::string>> TutorialStationNeedOpen{};
  /// The player has to stay on the island.
  static inline engine::Lasting<bool> IslandDropQuest{false};
  static inline engine::Lasting<bool> NeedTutorialDrop{false};
  /// What a lesson has the player build for nothing, and how many of it; "" while it doesn't. A net of that
  /// type catches at once.
  static inline engine::Lasting<std::string> TutorialStation{};
  static inline engine::Lasting<int> TutorialStationCount{1};
  static inline engine::Lasting<bool> FreeBackpack{false};
  /// Lists that stand still, so that what is pointed at stays in view.
  static inline engine::Lasting<std::set<std::string>> BlockedElements{};

  /// Begins those that are due.
  void Load() { engine::NotBuilt("quests"); }
  /// A quest lets the player hurry something up there.
  bool IsFreeSpeedUp(const std::string& /*station*/) const { return false; }
  /// Whether it has begun and isn't done.
  bool IsActive(const std::string& /*quest*/) const {
    engine::NotBuilt("quests");
    return false;
  }
};

}  // namespace game::quests
