// Shows items that are no tools in the hand, as they look in the belt.
#pragma once

#include "engine/container/Container.hpp"
#include "engine/scene/Object.hpp"

namespace game::player {

/// Puts the item's model into the hand, as large as a hand can hold. Returns none when the item has no model.
engine::Object* PutInHand(engine::Container& container, const std::string& uid, engine::Object& hand);

}  // namespace game::player
