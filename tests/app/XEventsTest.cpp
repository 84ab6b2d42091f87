#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/app/SystemEvents.hpp"
#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/input/Input.hpp"

// Last, as in XEvents.cpp.
#include <SDL_syswm.h>

namespace engine {
namespace {

void Report(const XEvent& what) {
  SDL_SysWMmsg message{};
  message.msg.x11.event = what;
  SDL_Event event{.type = SDL_SYSWMEVENT};
  event.syswm.msg = &message;
  SDL_PushEvent(&event);
  TakeSystemEvents();
}
void ChangeFocus(int type, int mode) { Report({.xfocus = {.type = type, .mode = mode}}); }

/// The window library tells of keys that were let go meanwhile only when the desktop gives the keyboard back.
TEST(XEventsTest, KeysRestWhileTheDesktopHasTheKeyboard) {
  Window::Open({.Offscreen = true});
  EXPECT_EQ(SDL_EventState(SDL_SYSWMEVENT, SDL_QUERY), SDL_ENABLE) << "nobody would hear of it";
  for (const char* const key : {"W", "D", "Left Alt"}) Input::PressKey(key, true);
  Input::PressButton(0, true);
  Input::BeginFrame();
  ChangeFocus(FocusOut, NotifyGrab);
  Input::BeginFrame();
  EXPECT_FALSE(Input::IsDown("W") || Input::IsDown("D"));
  EXPECT_TRUE(Input::Pointer().down) << "what the mouse drags isn't dropped";

  ChangeFocus(FocusIn, NotifyUngrab);
  for (const char* const key : {"D", "Left Alt"}) Input::PressKey(key, false);
  Input::BeginFrame();
  EXPECT_TRUE(Input::IsDown("W") && !Input::WentDown("W"));
  EXPECT_FALSE(Input::IsDown("D") || Input::WasTapped("Left Alt"));
  EXPECT_TRUE(Input::Pointer().down);

  ChangeFocus(FocusOut, NotifyGrab);
  Input::ReleaseAll();  // another window was chosen
  Input::PressKey("W", true);
  Input::BeginFrame();
  EXPECT_TRUE(Input::IsDown("W"));
  ChangeFocus(FocusIn, NotifyUngrab);
  Input::ReleaseAll();
  Input::BeginFrame();
}

/// A lock screen takes the keyboard and the mouse, and neither tells the window. A held hotkey takes only the
/// keyboard.
TEST(XEventsTest, TheGameRestsBehindALockScreen) {
  Window::Open({.Offscreen = true});
  for (const auto& [type, mode] : {std::pair(FocusOut, NotifyGrab), {FocusIn, NotifyWhileGrabbed}}) {
    Report({.type = EnterNotify});
    ChangeFocus(type, mode);
    clock::Advance(11);
    TakeSystemEvents();
    EXPECT_EQ(GetWindowFocus(), WindowFocus::Focused) << "the player still has the mouse";
    Report({.xcrossing = {.type = LeaveNotify, .mode = NotifyGrab}});
    EXPECT_EQ(GetWindowFocus(), WindowFocus::Visible);
    ChangeFocus(FocusIn, NotifyUngrab);
    EXPECT_EQ(GetWindowFocus(), WindowFocus::Focused);
  }
}

/// Behind GNOME's lock screen the window keeps its focus, and the world would go on.
TEST(XEventsTest, TheGameRestsWhileTheDesktopHasTheCapturedMouse) {
  Window::Open({.Offscreen = true});
  setenv("WAYLAND_DISPLAY", "wayland-0", true);
  const auto focusAfterLeaving = [](const char* desktop, int detail = NotifyAncestor, int x = 0) {
    setenv("XDG_CURRENT_DESKTOP", desktop, true);
    Report({.xcrossing = {.type = LeaveNotify, .x = x, .y = 9, .mode = NotifyNormal, .detail = detail}});
    return GetWindowFocus();
  };
  const auto isWalkingAfter = [](SDL_Event event) {
    SDL_PushEvent(&event);
    TakeSystemEvents();
    EXPECT_EQ(GetWindowFocus(), WindowFocus::Focused);
    Input::BeginFrame();
    return Input::IsDown("W");
  };
  EXPECT_EQ(focusAfterLeaving("GNOME"), WindowFocus::Focused) << "a free mouse may go anywhere";
  Window::CaptureMouse(true);
  EXPECT_EQ(focusAfterLeaving("GNOME", NotifyNonlinear), WindowFocus::Focused) << "a window has covered it";
  EXPECT_EQ(focusAfterLeaving("KDE"), WindowFocus::Focused) << "there the window loses its focus";
  EXPECT_EQ(focusAfterLeaving("GNOME", NotifyAncestor, -9), WindowFocus::Focused)
      << "it has moved out by itself";

  Input::PressKey("W", true);
  EXPECT_EQ(focusAfterLeaving("ubuntu:GNOME"), WindowFocus::Visible);
  EXPECT_TRUE(isWalkingAfter({.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_ENTER}}))
      << "nobody let go of the key";
  EXPECT_EQ(focusAfterLeaving("ubuntu:GNOME"), WindowFocus::Visible);
  EXPECT_FALSE(isWalkingAfter({.type = SDL_KEYUP})) << "the mouse is still elsewhere, and nobody knows";
  Window::CaptureMouse(false);
  for (const char* const name : {"WAYLAND_DISPLAY", "XDG_CURRENT_DESKTOP"}) unsetenv(name);
}

}  // namespace
}  // namespace engine
