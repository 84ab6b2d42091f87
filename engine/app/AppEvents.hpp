// What happens to the whole program. The run's container has these signals, so that services and components
// of every scene can ask for them.
#pragma once

#include "engine/container/Signal.hpp"

namespace engine {

/// True when the window is minimised, false when it is back.
struct AppPaused : Signal<bool> {};

/// False when nobody plays any more: the window is minimised or has lost the keyboard. True when the player
/// is back. `AppPaused` fires only for minimising.
struct AppFocused : Signal<bool> {};

/// The keyboard's layout was switched, so that other letters stand on the player's keys.
struct KeyboardChanged : Signal<> {};

/// The game ends after this. The scene's services still work.
struct AppQuitting : Signal<> {};

}  // namespace engine
