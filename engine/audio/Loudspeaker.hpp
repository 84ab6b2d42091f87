// What the loudspeaker goes through while the game runs.
#pragma once

namespace engine {

/// While nobody plays: every sound stands still, and goes on where it was. What the game itself has paused
/// stays so.
bool IsSilent();
/// Seconds of real time, without those in which it was silent.
double Heard();

/// The sound server has ended. `FindLoudspeaker` looks now and then whether there is one again.
void LoseLoudspeaker();
void FindLoudspeaker();

}  // namespace engine
