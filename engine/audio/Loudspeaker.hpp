// What the loudspeaker goes through while the game runs.
#pragma once

namespace engine {

/// Whether all sounds stand still, as nobody plays. Later they go on where they were, but for those that the
/// game itself has paused.
bool IsSilent();
/// Seconds of real time, without those of silence.
double Heard();

/// Tells that the sound server has ended. `FindLoudspeaker` looks now and then whether there is one again.
void LoseLoudspeaker();
void FindLoudspeaker();

}  // namespace engine
