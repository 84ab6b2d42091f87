// For what goes on while the game rests, as `engine/app/Rest.hpp` tells.
#pragma once

namespace engine::clock {

/// `Real` and all seconds of rest. It may be asked from any thread.
double RealWithRest();
/// Called by the frame loop.
void AddRest(double seconds);

}  // namespace engine::clock
