// Tells the quests what happens at stations, and knows what quests give away at stations.
#pragma once

#include <algorithm>
#include <optional>
#include <set>

#include "engine/container/Bound.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/Statistics.hpp"
#include "game/stations/Stations.hpp"

namespace game::quests {

class QuestManager;

class QuestStationsHelper {
 public:
  void OpenStation(const std::string& station) { _statisticsInc.Fire("station." + station + ".open"); }
  void CloseStation() { _statisticsInc.Fire("interface.station.exit"); }
  void OpenRecipe(const std::string& recipe) {
    ResetRecipe();
    _statisticsHappened.Fire("station.recipe." + recipe, 1);
  }
  void ResetRecipe() { _statisticsHappened.Fire("Station.ResetRecipe", 1); }
  void Cook(const std::string& station, const std::string& what) {
    _statisticsInc.Fire(station + ".Cook." + what);
  }
  void TakeReady(const std::string& station, const std::string& item) {
    _statisticsInc.Fire(station + ".Take." + item);
  }
  void RecipeProgress(const std::string& item, bool isDone) {
    _statisticsHappened.Fire("station." + item + (isDone ? ".done" : ".inProgress"), 1);
  }

  /// Whether a speed-up is free: once at each station that a quest wants opened, until the scene ends.
  bool IsFreeSpeedUp(const std::string& station) const {
    const auto& wanted = *core::Lessons::TutorialStationNeedOpen;
    return std::ranges::find(wanted, station) != wanted.end() && !_sped.contains(station);
  }
  void FreeSpeedUpDone(const std::string& station) { _sped.insert(station); }
  /// The recipe without ingredients, if a quest asks for its product as the first meal. Else none.
  std::optional<stations::StationRecipe> GetFreeRecipe(const std::string& station,
                                                       const stations::StationRecipe& recipe) const;

 private:
  const core::StatisticsManager& _statistics = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  QuestManager& _questManager = engine::Bound();
  std::set<std::string> _sped;
};

}  // namespace game::quests
