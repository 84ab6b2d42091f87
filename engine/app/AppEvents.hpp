// What happens to the whole program. The run's container has these signals, so that services and components
// of every scene can ask for them.
#pragma once

#include "engine/container/Signal.hpp"

namespace engine {

/// True when the program goes into the background, which for a window is being minimised, false when it comes
/// back.
struct AppPaused : Signal<bool> {};

/// The keyboard came or went. Losing it alone is no background: the game stays in sight, but stands still.
struct AppFocused : Signal<bool> {};

/// Other letters stand on the player's keys: the layout was switched.
struct KeyboardChanged : Signal<> {};

/// The program ends after this; the scene's services still work.
struct AppQuitting : Signal<> {};

}  // namespace engine
