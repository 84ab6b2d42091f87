// What a new level does to the player: they get tougher, and everybody hears of it.
#pragma once

#include "game/analytics/SideChannels.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/Characteristics.hpp"
#include "game/progression/ExpData.hpp"
#include "game/progression/LevelUpWindow.hpp"

namespace game::player {

class LevelUpManager {
 public:
  LevelUpManager(ICharacteristicManager& characteristics, const progression::ExpData& levels,
                 core::ItemsRefresh& itemsRefresh, core::LevelUpSignal& levelUp,
                 core::StatisticsAdd& statisticsAdd, analytics::AttributionController& attribution,
                 progression::LevelUpWindowStarter& windowStarter)
      : _characteristicsManager(characteristics),
        _levels(levels),
        _itemsRefresh(itemsRefresh),
        _levelUp(levelUp),
        _statisticsAdd(statisticsAdd),
        _attribution(attribution),
        _levelUpWindowStarter(windowStarter) {}

  /// The level is counted from 0. A game that begins heals nobody.
  void LevelUp(int level, bool show, bool gameStart);

 private:
  ICharacteristicManager& _characteristicsManager;
  const progression::ExpData& _levels;
  core::ItemsRefresh& _itemsRefresh;
  core::LevelUpSignal& _levelUp;
  core::StatisticsAdd& _statisticsAdd;
  analytics::AttributionController& _attribution;
  progression::LevelUpWindowStarter& _levelUpWindowStarter;
};

}  // namespace game::player
