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
  /// Saved for a player who was further in the story than his days allow. No chapter waits for days then.
  static constexpr const char* kAhead = "story.ahead";

  /// `baseline`: what the statistic was when the quest began.
  double Count(const QuestConditionEntry& condition, double baseline) const;
  /// The baseline for a quest that begins now, so that only what follows counts.
  double Baseline(const QuestConditionEntry& condition) const;
  /// Whether the item is built on the dove or lies in a pocket.
  bool Has(const std::string& item) const;
  /// Whether the station in a key such as "RainCatcher.Take.Bottle" is making the item, or with `isReady` has
  /// it ready.
  bool IsInWorkshop(const std::string& key, bool isReady) const;
  int CountInBackpack(const std::string& item) const;
  int FitInBackpack(const core::ThingType& thing, int amount) const;  // how many of `amount` fit

 private:
  /// Whether the key names something that has happened and never comes again, such as a level, a day, an
  /// ended quest or a mended thing.
  bool IsPast(const std::string& key) const;
  /// Whether the key is "enter.island.13" or "enter.home" and the player is there. "island.arrived.1_13" and
  /// "home.arrived" want the player to come again.
  bool IsThere(const std::string& key) const;
  /// Whether the key is "Upgrade.Loom" or "Upgrade.Station" and the dove has such stations, all at their
  /// highest level.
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
