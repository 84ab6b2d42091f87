// Tells the quests what happens at stations.
#pragma once

#include "game/core/Statistics.hpp"

namespace game::quests {

class QuestStationsHelper {
 public:
  explicit QuestStationsHelper(core::StatisticsInc& statisticsInc) : _statisticsInc(statisticsInc) {}

  void CloseStation() { _statisticsInc.Fire("interface.station.exit"); }

 private:
  core::StatisticsInc& _statisticsInc;
};

}  // namespace game::quests
