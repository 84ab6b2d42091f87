// Shows items that are no tools in the hand, as they look in the belt.
#pragma once

#include "engine/container/Container.hpp"
#include "engine/scene/Object.hpp"

namespace game::player {

/// The item's own model, as large as a hand can hold. None when it has no model.
engine::Object* PutInHand(engine::Container& container, const std::string& uid, engine::Object& hand);

}  // namespace game::player
