// What the system reports: keys, mouse, fingers and changes of the window.
#pragma once

#include "engine/base/Log.hpp"
#include "engine/scene/Scenes.hpp"

namespace engine {

enum class WindowFocus {
  Focused,  // the window has the keyboard
  Visible,  // the window may be seen, but something else has the keyboard
  Minimized
};
WindowFocus GetWindowFocus();

/// Hands new events on to Input and the run's signals.
void TakeSystemEvents();
/// Waits until there is a new event, but no longer than so many seconds.
void AwaitSystemEvents(double seconds);

/// Whether the window has to be drawn anew or has another size, since this was last asked.
bool TakePictureLost();

/// Fires one of the run's signals, and logs an exception of its listeners.
template <class Event, class... Values>
void Tell(Values... values) {
  try {
    Scenes::RunServices().Get<Event>().Fire(values...);
  } catch (const std::exception& error) {
    LogException("an app event", error);
  }
}

}  // namespace engine
