// The device's time zone at other moments than now: summer time comes and goes.
#pragma once

#include "engine/base/Clock.hpp"

namespace engine::clock {

/// What the device's wall clock shows, or showed, at a moment of universal time.
Ticks LocalAt(Ticks utc);

}  // namespace engine::clock
