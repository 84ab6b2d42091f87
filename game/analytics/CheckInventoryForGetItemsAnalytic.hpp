// Tells the analytics what the player took while the inventory was open.
#pragma once

#include "engine/base/Log.hpp"

namespace game::analytics {

class CheckInventoryForGetItemsAnalytic {
 public:
  void OpenInventory() { engine::NotBuilt("analytics of what the player takes"); }
};

}  // namespace game::analytics
