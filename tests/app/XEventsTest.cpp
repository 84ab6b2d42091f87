#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/app/SystemEvents.hpp"
#include "engine/app/Window.hpp"
#include "engine/input/Input.hpp"

// Last, as in XEvents.cpp.
#include <SDL_syswm.h>

namespace engine {
namespace {

void ChangeFocus(int type, int mode) {
  SDL_SysWMmsg message{};
  message.msg.x11.event.xfocus.type = type;
  message.msg.x11.event.xfocus.mode = mode;
  SDL_Event event{.type = SDL_SYSWMEVENT};
  event.syswm.msg = &message;
  SDL_PushEvent(&event);
  TakeSystemEvents();
}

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
  Input::ReleaseAll();
  Input::BeginFrame();
}

}  // namespace
}  // namespace engine
