// Gives back half of the ingredients of what the player takes apart or replaces. What was paid with doubloons
// gives nothing back.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/items/Items.hpp"

namespace game::player {

class Salvage {
 public:
  void ReturnPartsOf(const std::string& construction);

 private:
  const items::Items& _items = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
};

}  // namespace game::player
