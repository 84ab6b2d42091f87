#pragma once

#include "engine/container/Signal.hpp"

namespace game::save {

/// `IDataService::Save` was called. What the game still holds in memory has to follow, or what was stored
/// now and what is stored later would not fit together.
struct Committed : engine::Signal<> {};

/// The game is about to be stored. Whoever holds something in memory that belongs together with the inventory
/// hands it to the `IDataService` now, so that no item is stored twice or not at all.
struct Writing : engine::Signal<> {};

}  // namespace game::save
