#pragma once

#include "game/items/AddInventoryOffer.hpp"
#include "game/map/MapIslandGenerator.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::story {

/// Who wants to leave an island is asked first, and offered room for what didn't fit into the pockets.
class CheckerForExitIsland {
 public:
  CheckerForExitIsland();

 private:
  void GoHome();

  map::MapIslandGenerator& _map = engine::Bound();
  items::AddInventoryOffer& _addInventoryOffer = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::story
