// What happens to the whole program. The run's container has these signals, so that services and components
// of every scene can ask for them.
#pragma once

#include "engine/container/Signal.hpp"

namespace engine {

/// True when the program goes into the background, which for a window is being minimised, false when it comes
/// back.
struct AppPaused : Signal<bool> {};

/// True when the game is played again, false when it begins to rest, as `Rest.hpp` tells. Losing the keyboard
/// is enough to rest, but `AppPaused` doesn't fire for that.
struct AppFocused : Signal<bool> {};

/// The keyboard's layout was switched, so that other letters stand on the player's keys.
struct KeyboardChanged : Signal<> {};

/// The program ends after this; the scene's services still work.
struct AppQuitting : Signal<> {};

}  // namespace engine
