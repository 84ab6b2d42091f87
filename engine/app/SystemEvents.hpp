// What the system reports: keys, mouse, fingers and the window's fate.
#pragma once

namespace engine {

/// Hands everything new on to Input and the app's signals. While the program is in the background this waits
/// until it comes back or ends.
void TakeSystemEvents();

/// Whether the player's keys come here, and not to another window.
bool HasFocus();

}  // namespace engine
