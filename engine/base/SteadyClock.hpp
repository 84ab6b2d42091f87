#pragma once

#include "engine/base/Clock.hpp"

namespace engine::clock {

/// Ticks since some moment. Nobody can set this clock, and unlike `Real` it counts the hours in which the
/// machine sleeps or the game rests behind another window. It may be asked from any thread.
Ticks Steady();

}  // namespace engine::clock
