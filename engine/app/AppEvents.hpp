// What happens to the whole program. The run's container has these signals, so that services and components
// of every scene can ask for them.
#pragma once

#include "engine/container/Signal.hpp"

namespace engine {

/// True when the program goes into the background, which for a window is being minimised, false when it comes
/// back.
struct AppPaused : Signal<bool> {};

/// The game is played again, or begins to rest, as `Rest.hpp` tells. Losing the keyboard alone is no
/// background.
struct AppFocused : Signal<bool> {};

/// Other letters stand on the player's keys: the layout was switched.
struct KeyboardChanged : Signal<> {};

/// The program ends after this; the scene's services still work.
struct AppQuitting : Signal<> {};

}  // namespace engine
