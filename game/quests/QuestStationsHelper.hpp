// Counts what players do at stations, for the quests that ask for it.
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
