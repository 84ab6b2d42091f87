// How far a condition of a quest is: by what was done, or by what the player owns and has built.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/quests/QuestEntry.hpp"

namespace game::construction {
class NewBuildProxyHelper;
}
namespace game::items {
class PlayerBackpacksManager;
}
namespace game::map {
class AvailablePlacesManager;
}
namespace game::progression {
class ExpirienceManager;
}
namespace game::save {
class GameDataSaver;
}

namespace game::quests {

class QuestCounter {
 public:
  /// In the save of whoever was further in the story than his days; none of its chapters waits for them.
  static constexpr const char* kAhead = "story.ahead";

  /// `baseline`: of the statistic when the quest began.
  double Count(const QuestConditionEntry& condition, double baseline) const;
  /// For one that begins now, so that only what follows counts.
  double Baseline(const QuestConditionEntry& condition) const;
  /// Built on the dove or in a pocket.
  bool Has(const std::string& item) const;
  int CountInBackpack(const std::string& item) const;
  int FitInBackpack(const core::ThingType& thing, int amount) const;  // how many of them

 private:
  /// A level, a day or an ended quest, which never comes again.
  bool IsPast(const std::string& key) const;

  const core::StatisticsManager& _statistics = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  const construction::NewBuildProxyHelper& _dove = engine::Bound();
  map::AvailablePlacesManager& _places = engine::Bound();
  const progression::ExpirienceManager* _experience = engine::Bound();
  const save::GameDataSaver* _gameData = engine::Bound();
};

}  // namespace game::quests
