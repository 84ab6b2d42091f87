#pragma once

#include "engine/container/Signal.hpp"

namespace game::stations {

/// What the marks over stations show may have changed: a window has closed, or a plant was harvested.
struct StationClose : engine::Signal<> {};

}  // namespace game::stations
