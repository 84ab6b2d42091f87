#pragma once

#include "engine/container/Signal.hpp"

namespace game::stations {

/// A window of a station has closed: what its markers show may have changed.
struct StationClose : engine::Signal<> {};

}  // namespace game::stations
