// From which level on there are daily quests and achievements.
#pragma once

#include "game/core/ExtraSettings.hpp"
#include "game/progression/ExpirienceManager.hpp"

namespace game::quests {

class QuestsProhibited {
 public:
  bool IsLevelProhibitedForDailyQuests() const { return Level() < _settings.DailyQuestsLevelProhibited; }
  bool IsLevelProhibitedForAchievements() const { return Level() < _settings.AchievementsLevelProhibited; }
  // Also true above the level that opens them, since the player can skip a level.
  bool IsLevelEnabledForDailyQuests(int level) const { return level >= _settings.DailyQuestsLevelProhibited; }
  bool IsLevelEnabledForAchievements(int level) const {
    return level >= _settings.AchievementsLevelProhibited;
  }

 private:
  int Level() const { return _experience.PlayerLevel(); }

  const progression::ExpirienceManager& _experience = engine::Bound();
  const core::ExtraSettings& _settings = engine::Bound();
};

}  // namespace game::quests
