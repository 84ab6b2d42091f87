// What a dead player had lies where it happened, until it is fetched.
#pragma once

#include "engine/base/Log.hpp"
#include "game/items/Storage.hpp"

namespace game::player {

class DropFromPlayerManager {
 public:
  /// Keeps what is left in the corpse that was looted in this container, if it was one.
  void ChangeDrop(const std::string& container, const items::IStorage&) {
    if (container.starts_with("PlayerCorpse")) engine::NotBuilt("what dead players leave behind");
  }
};

}  // namespace game::player
