// The player, and what the player wears.
#pragma once

#include "game/windows/UnbuiltPanel.hpp"

namespace game::items {

class InventoryInfoManagerNEW : public windows::UnbuiltPanel<windows::IBackpack> {
 public:
  std::string Uid() const override { return "InventoryInfoNEW"; }
};

}  // namespace game::items
