// For films and the loading screen, which go on while the game stands still.
#pragma once

namespace engine::clock {

/// While set, `Game` and `Delta` return the time that would have passed if `SetScale` had never been called.
void UseUnscaledTime(bool on);

}  // namespace engine::clock
