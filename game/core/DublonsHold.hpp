#pragma once

#include "engine/container/Signal.hpp"

namespace game::core {

/// What the player wins is his at once, but is shown only when this ends: a wheel still turns.
struct DublonsHold : engine::Signal<bool> {};

}  // namespace game::core
