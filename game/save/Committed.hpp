#pragma once

#include "engine/container/Signal.hpp"

namespace game::save {

/// Somebody has written down what is theirs, such as a wall that was taken off the dove.
struct Committed : engine::Signal<> {};

}  // namespace game::save
