#pragma once

#include <functional>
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
  /// The type of the net whose catch a lesson waits for.
  static inline engine::Lasting<std::string> TutorialStation{};
  /// Stations that a lesson wants opened.
  static inline engine::Lasting<std::vector<std::string>> TutorialStationNeedOpen{};
  /// The player has to stay on the island.
  static inline engine::Lasting<bool> IslandDropQuest{false};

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
