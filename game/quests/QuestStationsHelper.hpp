// Tells the quests what happens at stations.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/Statistics.hpp"

namespace game::quests {

class QuestStationsHelper {
 public:
  void CloseStation() { _statisticsInc.Fire("interface.station.exit"); }

 private:
  core::StatisticsInc& _statisticsInc = engine::Bound();
};

}  // namespace game::quests
