// Gives the player the health of a new level, and announces the level.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/AnalyticsServices.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/Characteristics.hpp"
#include "game/progression/ExpData.hpp"
#include "game/progression/LevelUpWindow.hpp"

namespace game::player {

class LevelUpManager {
 public:
  /// `level` counts from 0. With `gameStart` the player isn't healed.
  void LevelUp(int level, bool show, bool gameStart);

 private:
  ICharacteristicManager& _characteristicsManager = engine::Bound();
  const progression::ExpData& _levels = engine::Bound();
  core::ItemsRefresh& _itemsRefresh = engine::Bound();
  core::LevelUpSignal& _levelUp = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  analytics::AttributionController& _attribution = engine::Bound();
  progression::LevelUpWindowStarter& _levelUpWindowStarter = engine::Bound();
};

}  // namespace game::player
