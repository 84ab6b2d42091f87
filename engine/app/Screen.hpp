// What the window goes through on a desktop, for the frame loop.
#pragma once

namespace engine::screen {

/// Back onto a monitor, after those or the full screen have changed.
void KeepWindowInSight();
/// Whether fingers play. The system holds the mouse for the game only as long as that is used.
void SetByTouch(bool on);
/// Calls this at the last moment when the screen itself has ended, and nothing can be drawn any more.
void BeforeItsEnd(void (*call)());

}  // namespace engine::screen
