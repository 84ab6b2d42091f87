// Silences the game while nobody plays, and finds a sound device again when one was lost.
#pragma once

namespace engine {

/// Whether all sounds are paused because nobody plays. Later they go on where they were, except for those
/// that the game itself has paused.
bool IsSilent();
/// Seconds of real time, without those while `IsSilent`.
double Heard();

/// Tells that there is no sound device. `FindAudioDevice` looks now and then whether there is one again.
void LoseAudioDevice();
void FindAudioDevice();

}  // namespace engine
