// The one place where the player eats, drinks or uses something up.
#pragma once

#include "game/core/ItemSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/Containers.hpp"

namespace game::windows {

class Consumator {
 public:
  Consumator(core::Consume& consume, core::StatisticsInc& statisticsInc, items::RemoveItemsSuccess& removed)
      : _consume(consume), _statisticsInc(statisticsInc), _removed(removed) {}

  static bool Consumable(const items::Item* item);
  /// Lets the item take effect. False when it is nothing to consume.
  bool Apply(const items::Item* item);
  /// Uses up one of the cell. Whoever knows where the cell is shown tells its storage and index.
  void Consume(items::Cell& cell, const std::string& storageUid = "", int index = 0);

 private:
  core::Consume& _consume;
  core::StatisticsInc& _statisticsInc;
  items::RemoveItemsSuccess& _removed;
};

}  // namespace game::windows
