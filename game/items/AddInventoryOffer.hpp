// What the game offers when things find no room.
#pragma once

#include "engine/base/Log.hpp"
#include "game/ui/Window.hpp"

namespace game::items {

class AddInventoryOffer {
 public:
  /// `noSpace` runs once the player has seen what is offered at this place. Answers whether anything was.
  bool CheckShowOffer(const std::string& /*place*/, ui::Action noSpace) {
    engine::NotBuilt("the offer of more room");
    if (noSpace) noSpace();
    return false;
  }
};

}  // namespace game::items
