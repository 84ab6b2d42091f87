// Time that the frame loop counts otherwise: frames that took too long, and what goes on while the game
// rests, as `engine/app/Rest.hpp` tells.
#pragma once

namespace engine::clock {

inline constexpr double kLongestFrame = 0.25;  // seconds by which a frame moves game time at most

/// `Real` plus all seconds of rest. It may be asked from any thread.
double RealWithRest();
/// Called by the frame loop.
void AddRest(double seconds);

}  // namespace engine::clock
