// What only the X server tells, and the window library leaves out.
#pragma once

struct SDL_SysWMmsg;

namespace engine {

/// Lets the keys rest while the desktop takes the keyboard, as for Alt+Tab, a window's menu or a volume key.
/// The window keeps its focus then, but nobody reports which keys are let go until that is over.
/// Returns whether the desktop has just taken mouse and keyboard without telling the window, as GNOME's lock
/// screen does on Wayland.
bool TakeXEvent(const SDL_SysWMmsg& message);

}  // namespace engine
