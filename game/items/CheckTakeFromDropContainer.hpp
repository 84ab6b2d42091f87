// Counts what the player takes out of a box, or puts back, while the box is open.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::items {

class CheckTakeFromDropContainer {
 public:
  using Quantities = std::map<std::string, int>;  // by uid

  void SaveBeginState(const world::Container& container) { _items = Count(*container.ItemsToDrop); }
  void CheckAfterClose(const world::Container& container) const {
    Quantities left = Count(*container.ItemsToDrop);
    for (const auto& [uid, quantity] : _items)
      if (const int change = left[uid] - quantity; change != 0)
        _statisticsAdd.Fire("drop.change." + uid, change);
  }

  static Quantities Count(const IStorage& storage) {
    Quantities quantities;
    for (const ItemForAdd& item : ItemsForAdd(storage.Cells()).Items) quantities[item.Uid] += item.Quantity;
    return quantities;
  }

 private:
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  Quantities _items;  // what lay in the box when it was opened
};

}  // namespace game::items
