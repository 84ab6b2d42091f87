// Time that doesn't count in full: very long frames, and the game's rest, which `engine/app/Rest.hpp`
// explains.
#pragma once

namespace engine::clock {

inline constexpr double kLongestFrame = 0.25;  // seconds by which a frame moves game time at most

/// `Real` plus all seconds of rest. It may be asked from any thread.
double RealWithRest();
/// Called by the frame loop.
void AddRest(double seconds);

}  // namespace engine::clock
