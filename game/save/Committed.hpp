#pragma once

#include "engine/container/Signal.hpp"

namespace game::save {

/// `IDataService::Save` was called. What the game still holds in memory has to follow, or what was stored
/// now and what is stored later would not fit together.
struct Committed : engine::Signal<> {};

}  // namespace game::save
