#include "engine/app/XEvents.hpp"

#include <SDL.h>
#include <dlfcn.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <iterator>

#include "engine/app/Window.hpp"

// The last header of the last source in this folder, whose sources are compiled as one: it makes macros of
// None, Status and other names.
#include <SDL_syswm.h>

namespace engine {
namespace {

bool isMouseAway = true;

}  // namespace

bool IsMouseAway() { return isMouseAway; }

bool IsOnGnomesServer() {
  const char* const desktop = std::getenv("XDG_CURRENT_DESKTOP");  // such as "ubuntu:GNOME"
  return std::getenv("WAYLAND_DISPLAY") && desktop && std::strstr(desktop, "GNOME");
}

#ifdef SDL_VIDEO_DRIVER_X11
namespace {

/// Whether no key is held as far as the server knows.
bool AreKeysUp(Display* server) {
  void* const library = dlopen("libX11.so.6", RTLD_NOW | RTLD_NOLOAD);
  const auto query = reinterpret_cast<decltype(&XQueryKeymap)>(dlsym(library, "XQueryKeymap"));
  char keys[32]{};
  return query && query(server, keys) && std::ranges::count(keys, 0) == std::ssize(keys);
}

/// Whether the mouse has moved out of the window. A captured one stops at the edge.
bool IsOutside(const XCrossingEvent& mouse) {
  int width = 0, height = 0;
  SDL_GetWindowSize(static_cast<SDL_Window*>(Window::Handle()), &width, &height);
  return mouse.x < 0 || mouse.y < 0 || mouse.x >= width || mouse.y >= height;
}

/// Whether the desktop has just taken mouse and keyboard. Then the mouse leaves the window without moving out
/// of it. Alt or Super may be held when a free mouse does so, but the desktop has taken them from the server.
bool IsTaken(const XCrossingEvent& mouse) {
  if (mouse.type != LeaveNotify || mouse.mode != NotifyNormal || mouse.detail != NotifyAncestor) return false;
  if (!IsOnGnomesServer() || IsOutside(mouse)) return false;
  return Window::IsMouseCaptured() || ((mouse.state & (Mod1Mask | Mod4Mask)) && AreKeysUp(mouse.display));
}

}  // namespace
#endif

Grab ReadXEvent([[maybe_unused]] const SDL_SysWMmsg& message) {
#ifdef SDL_VIDEO_DRIVER_X11
  const XEvent& event = message.msg.x11.event;
  if (event.type == EnterNotify || event.type == LeaveNotify) isMouseAway = event.type == LeaveNotify;
  const XFocusChangeEvent& focus = event.xfocus;
  if (focus.type == FocusOut && focus.mode == NotifyGrab) return Grab::Keyboard;
  if (focus.type == FocusIn) return focus.mode == NotifyWhileGrabbed ? Grab::Keyboard : Grab::Over;
  if (IsTaken(event.xcrossing)) return Grab::Both;
#endif
  return Grab::Nothing;
}

}  // namespace engine
