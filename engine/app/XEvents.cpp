#include "engine/app/XEvents.hpp"

#include "engine/input/Input.hpp"

// The last header of the last source in this folder, whose sources are compiled as one: it makes macros of
// None, Status and other names.
#include <SDL_syswm.h>

namespace engine {

void TakeXEvent([[maybe_unused]] const SDL_SysWMmsg& message) {
#ifdef SDL_VIDEO_DRIVER_X11
  const XFocusChangeEvent& focus = message.msg.x11.event.xfocus;
  if (focus.type == FocusOut && focus.mode == NotifyGrab) Input::RestKeys(true);
  if (focus.type == FocusIn) Input::RestKeys(false);
#endif
}

}  // namespace engine
