// What only the X server tells, and the window library leaves out.
#pragma once

struct SDL_SysWMmsg;

namespace engine {

/// Whether the game runs on GNOME's X server for Wayland.
bool IsOnGnomesServer();
/// Whether the mouse is out of the window, or another program has taken it there.
bool IsMouseAway();

/// What the desktop does with mouse and keyboard without telling the window library.
enum class Grab {
  Nothing,
  Keyboard,  // takes the keyboard, as for a volume key, a window's menu or a lock screen
  Both,      // takes the mouse, too, as GNOME does on Wayland for its lock screen and its overview
  Over       // gives the keyboard back
};
/// What this event tells about that. Has to see each event, since `IsMouseAway` lives on them.
Grab ReadXEvent(const SDL_SysWMmsg& message);

}  // namespace engine
