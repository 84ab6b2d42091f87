// The campfire's upgrade and speed-up, which are free during a quest. The drift net's key isn't used yet.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"
#include "game/core/QuestNames.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/stations/StationInstance.hpp"

namespace game::stations {

class FreeUpgrade {
 public:
  static constexpr const char *KEY_FOR_CAMPFIRE = "Speed.Up.Campfire.FreeUpgrade",
                              *KEY_FOR_COLLECTOR = "Speed.Up.Collector.FreeUpgrade";

  bool IsFreeForCampfire() const {
    return _dataService.GetBool(KEY_FOR_CAMPFIRE, true) &&
           _questManager.IsActualQuest("CampfireUpgrade"_quest);
  }
  bool IsFree(const StationInstance& station) const {
    return station.Name() == "Campfire" && IsFreeForCampfire();
  }
  void EnableFreeForCampfire() { _dataService.SetBool(KEY_FOR_CAMPFIRE, true); }
  void DisableFreeForCampfire() { _dataService.SetBool(KEY_FOR_CAMPFIRE, false); }

  bool IsQuestCollectorTake() const { return _questManager.IsActualQuest("CollectorTake"_quest); }
  bool IsFreeForCollector() const {
    return _dataService.GetBool(KEY_FOR_COLLECTOR, true) && IsQuestCollectorTake();
  }
  void DisableFreeForCollector() { _dataService.SetBool(KEY_FOR_COLLECTOR, false); }

 private:
  core::IDataService& _dataService = engine::Bound();
  quests::QuestManager& _questManager = engine::Bound();
};

}  // namespace game::stations
