#include "engine/app/SystemEvents.hpp"

#include <SDL.h>

#include <algorithm>
#include <map>
#include <vector>

#include "engine/app/AppEvents.hpp"
#include "engine/app/Device.hpp"
#include "engine/app/Window.hpp"
#include "engine/audio/Audio.hpp"
#include "engine/base/Log.hpp"
#include "engine/input/Keyboard.hpp"
#include "engine/scene/Scenes.hpp"

namespace engine {
namespace {

bool inBackground = false;
bool focused = true;  // until another window takes it

template <class Event, class... Values>
void Tell(Values... values) {
  try {
    Scenes::RunServices().Get<Event>().Fire(values...);
  } catch (const std::exception& error) {
    LogException("an app event", error);
  }
}

void SetInBackground(bool background) {
  if (std::exchange(inBackground, background) == background) return;
  SetSilent(background || !focused);
  Tell<AppPaused>(background);
}

void SetFocused(bool focus) {
  focused = focus;
  SetSilent(inBackground || !focused);
  if (!focused) Input::ReleaseAll();
  Tell<AppFocused>(focused);
}

/// From points of the window, counted from the top.
glm::vec2 ToPixels(float x, float y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(static_cast<SDL_Window*>(Window::Handle()), &width, &height);
  return glm::vec2(x / width, 1 - y / height) * glm::vec2(Window::Size());
}

/// The game counts fingers from 0, whatever the system calls them.
int FingerNumber(SDL_FingerID id, bool isLast) {
  static std::vector<SDL_FingerID> fingers;
  constexpr SDL_FingerID kNone = -1;
  auto place = std::find(fingers.begin(), fingers.end(), id);
  if (place == fingers.end()) place = std::find(fingers.begin(), fingers.end(), kNone);
  if (place == fingers.end()) place = fingers.insert(place, kNone);
  *place = isLast ? kNone : id;
  return static_cast<int>(place - fingers.begin());
}

void TakeFinger(const SDL_TouchFingerEvent& finger) {
  Input::SetByTouch(true);
  const int number = FingerNumber(finger.fingerId, finger.type == SDL_FINGERUP);
  const glm::vec2 point = glm::vec2(finger.x, 1 - finger.y) * glm::vec2(Window::Size());
  if (finger.type == SDL_FINGERMOTION)
    Input::MoveFinger(number, point);
  else
    Input::PressFinger(number, point, finger.type == SDL_FINGERDOWN);
}

void TakeKey(const SDL_KeyboardEvent& key) {
  static std::map<SDL_Scancode, std::string> held;  // another layout may come before a key goes up
  const SDL_Scancode place = key.keysym.scancode;
  const bool down = key.type == SDL_KEYDOWN;
  if (key.repeat) return;
  if (down && key.keysym.sym == SDLK_F11) Window::SwitchFullScreen();
  if (down) held[place] = keyboard::NameAt(place, keyboard::Typed);
  if (!held[place].empty()) Input::PressKey(held[place], down);
}

void TakeButton(const SDL_MouseButtonEvent& event) {
  Input::SetByTouch(false);
  const bool down = event.type == SDL_MOUSEBUTTONDOWN;
  if (event.button == SDL_BUTTON_LEFT) Input::PressButton(0, down);
  if (event.button == SDL_BUTTON_RIGHT) Input::PressButton(1, down);
  if (event.button == SDL_BUTTON_MIDDLE) Input::PressButton(2, down);
}

void TakeWindow(Uint8 what) {
  switch (what) {
    case SDL_WINDOWEVENT_MINIMIZED:
      return SetInBackground(true);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
      return SetInBackground(false);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return SetFocused(false);
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return SetFocused(true);
  }
}

void Take(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      return device::Quit();
    case SDL_WINDOWEVENT:
      return TakeWindow(event.window.event);
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      return TakeKey(event.key);
    case SDL_KEYMAPCHANGED:
      return Tell<KeyboardChanged>();
    case SDL_TEXTINPUT:
      return Input::Type(event.text.text);
    case SDL_MOUSEMOTION:
      Input::SetByTouch(false);
      if (Window::IsPointerHeld()) return Input::MoveLook({event.motion.xrel, -event.motion.yrel});
      return Input::MovePointer(ToPixels(event.motion.x, event.motion.y));
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return TakeButton(event.button);
    case SDL_MOUSEWHEEL:
      return Input::MoveWheel(event.wheel.preciseY);
    case SDL_FINGERDOWN:
    case SDL_FINGERUP:
    case SDL_FINGERMOTION:
      return TakeFinger(event.tfinger);
  }
}

}  // namespace

bool HasFocus() { return focused; }

void TakeSystemEvents() {
  do {
    SDL_Event event;
    while (SDL_PollEvent(&event))
      if (event.type == SDL_QUIT || !device::IsDetached()) Take(event);  // nobody disturbs a script
    if (inBackground) SDL_WaitEventTimeout(nullptr, 500);
  } while (inBackground && !device::IsQuitting());
}

}  // namespace engine
