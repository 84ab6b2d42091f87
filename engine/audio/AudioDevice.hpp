// Pauses all sounds while nobody plays, and finds a sound device again when one was lost.
#pragma once

namespace engine {

/// Whether all sounds are paused because nobody plays. Later they go on where they were, except for those
/// that the game itself has paused.
bool IsAudioPaused();
/// Seconds of real time, without those while `IsAudioPaused`.
double AudioTime();

/// Tells that there is no sound device. `FindAudioDevice` looks now and then whether there is one again.
void LoseAudioDevice();
void FindAudioDevice();

}  // namespace engine
