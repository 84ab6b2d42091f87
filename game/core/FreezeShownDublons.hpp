#pragma once

#include "engine/container/Signal.hpp"

namespace game::core {

/// True keeps the shown balance as it is, while a wheel still turns. The player owns the prize already. False
/// shows the new balance.
struct FreezeShownDublons : engine::Signal<bool> {};

}  // namespace game::core
