// The part of the window that only the frame loop needs.
#pragma once

namespace engine::screen {

/// Moves the window back onto a monitor, after the monitors have changed.
void KeepWindowInSight();
/// Tells whether the player uses fingers or the mouse. The pointer is held only while the mouse is used.
void SetByTouch(bool on);
/// Sets what is called when the screen itself has ended. Nothing can be drawn any more then, and the program
/// ends right afterwards.
void BeforeItsEnd(void (*call)());

}  // namespace engine::screen
