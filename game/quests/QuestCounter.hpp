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
class PlayerPositionManager;
}  // namespace game::map
namespace game::progression {
class ExpirienceManager;
}
namespace game::save {
class GameDataSaver;
}
namespace game::stations {
class StationManager;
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
  /// What "RainCatcher.Take.Bottle" has the player take waits there, or is still being made.
  bool IsInWorkshop(const std::string& key, bool isReady) const;
  int CountInBackpack(const std::string& item) const;
  int FitInBackpack(const core::ThingType& thing, int amount) const;  // how many of them

 private:
  /// A level, a day, an ended quest or a mended thing, none of which comes again.
  bool IsPast(const std::string& key) const;
  /// "enter.island.13" or "enter.home", and the player is there. "island.arrived.1_13" and "home.arrived"
  /// want them to come again.
  bool IsThere(const std::string& key) const;
  /// "Upgrade.Loom" or "Upgrade.Station", and there is none on the dove that could still be improved.
  bool IsAtItsBest(const std::string& key) const;

  const core::StatisticsManager& _statistics = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  const construction::NewBuildProxyHelper& _dove = engine::Bound();
  map::AvailablePlacesManager& _places = engine::Bound();
  map::PlayerPositionManager& _position = engine::Bound();
  const stations::StationManager& _stations = engine::Bound();
  const progression::ExpirienceManager* _experience = engine::Bound();
  const save::GameDataSaver* _gameData = engine::Bound();
};

}  // namespace game::quests
