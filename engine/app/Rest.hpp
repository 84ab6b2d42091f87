// The game rests while nobody plays it: it is minimised, or something else has the keyboard. The world stands
// still then, and so do its clocks, songs, films and purchases; the screen may sleep. What comes from outside
// goes on: requests are answered, and due notifications appear. Rest never begins while a scene loads.
#pragma once

#include "engine/container/Signal.hpp"

namespace engine {

/// Fires several times a second while the game rests, after the answers to requests have come. The run's
/// container has this signal.
struct AppResting : Signal<> {};

class Rest {
 public:
  /// Whether the game rests now. Fires `AppFocused` and `AppPaused` when that has changed.
  bool Update();
  /// Runs in place of a frame while the game rests. `seconds` have passed since the last frame.
  static void GoOn(double seconds);

 private:
  bool _holds = false, _isHidden = false;  // as the signals last told
};

}  // namespace engine
