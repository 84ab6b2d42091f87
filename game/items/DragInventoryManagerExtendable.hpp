// The player's backpack and belt in the backpack window.
#pragma once

#include "game/windows/UnbuiltPanel.hpp"

namespace game::items {

class DragInventoryManagerExtendable : public windows::UnbuiltPanel<windows::IBackpack> {
 public:
  std::string Uid() const override { return "DragInventoryExtendable"; }
  /// Marks no longer what the open station takes.
  void ResetAvailable() { engine::NotBuilt("marks on items that a station takes"); }
};

}  // namespace game::items
