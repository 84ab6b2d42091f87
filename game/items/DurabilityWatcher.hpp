// Tells views when the item in a cell has worn out further or was repaired.
#pragma once

#include "game/items/Storage.hpp"

namespace game::items {

/// Follows one cell at a time, as long as it is there.
class DurabilityWatcher {
 public:
  using OnWear = std::function<void(const Cell&)>;

  void Follow(const CellRef& cell, OnWear onWear) {
    Stop();
    _cell = cell;
    _onWear = std::move(onWear);
    cell->OnUpdateDurability.Listen(this, &DurabilityWatcher::OnUpdateDurability);
  }
  void Stop() {
    if (const CellRef cell = _cell.lock())
      cell->OnUpdateDurability.Leave(this, &DurabilityWatcher::OnUpdateDurability);
    _cell.reset();
  }

 private:
  void OnUpdateDurability() {
    const CellRef cell = _cell.lock();
    const OnWear onWear = _onWear;  // a copy, since it may call `Follow`
    onWear(*cell);
  }

  std::weak_ptr<Cell> _cell;
  OnWear _onWear;
};

}  // namespace game::items
