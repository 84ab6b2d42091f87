#include "engine/app/XEvents.hpp"

#include <SDL.h>
#include <dlfcn.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <iterator>

#include "engine/app/Window.hpp"
#include "engine/input/Input.hpp"

// The last header of the last source in this folder, whose sources are compiled as one: it makes macros of
// None, Status and other names.
#include <SDL_syswm.h>

namespace engine {
#ifdef SDL_VIDEO_DRIVER_X11
namespace {

/// Whether the game runs on GNOME's X server for Wayland.
bool IsGnomeOnWayland() {
  const char* const desktop = std::getenv("XDG_CURRENT_DESKTOP");  // such as "ubuntu:GNOME"
  return std::getenv("WAYLAND_DISPLAY") && desktop && std::strstr(desktop, "GNOME");
}

/// Whether no key is held as far as the server knows.
bool AreKeysUp(Display* server) {
  void* const library = dlopen("libX11.so.6", RTLD_NOW | RTLD_NOLOAD);
  const auto query = reinterpret_cast<decltype(&XQueryKeymap)>(dlsym(library, "XQueryKeymap"));
  char keys[32]{};
  return query && query(server, keys) && std::ranges::count(keys, 0) == std::ssize(keys);
}

/// Whether the desktop has just taken mouse and keyboard. A captured mouse leaves the window only then. A
/// free one also leaves by hand, so only Alt or Super tells, which the desktop has taken from the server.
bool IsTaken(const XCrossingEvent& mouse) {
  if (mouse.type != LeaveNotify || mouse.mode != NotifyNormal || mouse.detail != NotifyAncestor) return false;
  if (!IsGnomeOnWayland()) return false;
  return Window::IsMouseCaptured() || ((mouse.state & (Mod1Mask | Mod4Mask)) && AreKeysUp(mouse.display));
}

}  // namespace
#endif

bool TakeXEvent([[maybe_unused]] const SDL_SysWMmsg& message) {
#ifdef SDL_VIDEO_DRIVER_X11
  const XFocusChangeEvent& focus = message.msg.x11.event.xfocus;
  if (focus.type == FocusOut && focus.mode == NotifyGrab) Input::RestKeys(true);
  if (focus.type == FocusIn) Input::RestKeys(false);
  return IsTaken(message.msg.x11.event.xcrossing);
#else
  return false;
#endif
}

}  // namespace engine
