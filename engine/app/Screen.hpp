// Functions of the window that only the main loop needs.
#pragma once

namespace engine::screen {

/// Moves the window back onto a monitor, after the monitors have changed.
void KeepWindowInSight();
/// Captures the mouse that has just entered the window, if the game wants that.
void MeetMouse();
/// Captures the mouse or lets it go, after the window has got or lost the keyboard.
void FollowKeyboard();
/// Sets whether the player uses fingers or the mouse. Only the mouse is ever captured.
void SetByTouch(bool on);
/// Sets a function to call when the X server is gone. The function can't draw any more, and the program ends
/// right afterwards.
void BeforeItsEnd(void (*call)());

}  // namespace engine::screen
