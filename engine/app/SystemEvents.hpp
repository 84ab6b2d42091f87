// What the system reports: keys, mouse, fingers and changes of the window.
#pragma once

#include "engine/base/Log.hpp"
#include "engine/scene/Scenes.hpp"

namespace engine {

enum class Attention {
  Played,  // the player's keys come here
  Seen,    // the window may be seen, but the keys go to another one
  Hidden   // minimised
};
Attention GetAttention();

/// Hands everything new on to Input and the run's signals.
void TakeSystemEvents();
/// Waits until there is something new, but no longer than so many seconds.
void AwaitSystemEvents(double seconds);

/// Whether the window has lost its picture, or has another size, since this was last asked.
bool IsPictureLost();

/// Fires one of the run's signals; an error of a listener ends nothing else.
template <class Event, class... Values>
void Tell(Values... values) {
  try {
    Scenes::RunServices().Get<Event>().Fire(values...);
  } catch (const std::exception& error) {
    LogException("an app event", error);
  }
}

}  // namespace engine
