#include "engine/app/SystemEvents.hpp"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>
#include <vector>

#include "engine/app/AppEvents.hpp"
#include "engine/app/Device.hpp"
#include "engine/app/Screen.hpp"
#include "engine/app/Window.hpp"
#include "engine/app/XEvents.hpp"
#include "engine/audio/Audio.hpp"
#include "engine/audio/AudioDevice.hpp"
#include "engine/base/Clock.hpp"
#include "engine/input/Keyboard.hpp"
#include "engine/interface/Controls.hpp"

namespace engine {
namespace {

bool isFocused = true;  // whether the window has the keyboard
bool isTaken = false;   // whether the desktop has taken mouse and keyboard, though the focus is still here
double lentSince = INFINITY;  // when the desktop took the keyboard, until it gives it back
bool isMinimized = false, isPictureLost = false;

/// Converts points of the window, counted from the top, to pixels, counted from the bottom.
glm::vec2 ToPixels(float x, float y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(static_cast<SDL_Window*>(Window::Handle()), &width, &height);
  return glm::vec2(x / width, 1 - y / height) * glm::vec2(Window::Size());
}

constexpr SDL_FingerID kNone = -1;
std::vector<SDL_FingerID> fingers;  // the system's ids, in the order of the game's indices

int FingerNumber(SDL_FingerID id, bool isLast) {
  auto place = std::find(fingers.begin(), fingers.end(), id);
  if (place == fingers.end()) place = std::find(fingers.begin(), fingers.end(), kNone);
  if (place == fingers.end()) place = fingers.insert(place, kNone);
  *place = isLast ? kNone : id;
  return static_cast<int>(place - fingers.begin());
}

/// Finds mouse events that come from a finger. While the mouse is captured, the system reports the first
/// finger once more as a mouse, which looks like the real one.
class Echo {
 public:
  void OnFinger(bool down) {
    const auto others = fingers.size() - static_cast<size_t>(std::ranges::count(fingers, kNone)) - down;
    if (others > 0) return;
    if (down && Window::IsMouseCaptured()) _isAwaited = true;
    if (!down && !_isPressed) _isAwaited = false;  // some systems don't report the finger as a mouse
  }
  /// Whether this mouse event was made by the finger.
  bool Takes(const SDL_Event& event) {
    if (event.type == SDL_MOUSEBUTTONDOWN) _isPressed |= _isAwaited;
    const bool takes = _isAwaited;
    if (event.type == SDL_MOUSEBUTTONUP && _isPressed) _isAwaited = _isPressed = false;
    return takes;
  }

 private:
  bool _isAwaited = false, _isPressed = false;
};
Echo echo;

/// Releases all keys, buttons and fingers, since their release may be reported to another window.
void ReleaseAll() {
  Input::ReleaseAll();
  fingers.clear();
  echo = {};
}

void FollowFocus() {
  const bool isPlayed = GetWindowFocus() == WindowFocus::Focused;
  SetAudioPaused(!isPlayed);
  isPlayed ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
  if (!isFocused || isMinimized) ReleaseAll();
}

void SetFocused(bool focused) {
  isFocused = focused;
  isTaken = false;
  FollowFocus();
  screen::FollowKeyboard();
}

/// The desktop has given them back when the mouse enters the window again, or when a key or finger does
/// something there.
void SetTaken(bool taken) {
  if (std::exchange(isTaken, taken) == taken) return;
  Input::RestKeys(taken);
  FollowFocus();
}

void FollowGrab(Grab grab) {
  switch (grab) {
    case Grab::Nothing:
      return;
    case Grab::Keyboard:
      lentSince = clock::Real();
      return Input::RestKeys(true);
    case Grab::Both:
      return SetTaken(true);
    case Grab::Over:
      lentSince = INFINITY;
      SetTaken(false);
      return Input::RestKeys(false);
  }
}

void SetMinimized(bool minimized) {
  isMinimized = minimized;
  FollowFocus();
}

void TakeFinger(const SDL_TouchFingerEvent& finger) {
  SetTaken(false);
  const int number = FingerNumber(finger.fingerId, finger.type == SDL_FINGERUP);
  if (finger.type != SDL_FINGERMOTION) echo.OnFinger(finger.type == SDL_FINGERDOWN);
  screen::SetByTouch(true);
  const glm::vec2 point = glm::vec2(finger.x, 1 - finger.y) * glm::vec2(Window::Size());
  if (finger.type == SDL_FINGERMOTION)
    Input::MoveFinger(number, point);
  else
    Input::PressFinger(number, point, finger.type == SDL_FINGERDOWN);
}

void TakeKey(const SDL_KeyboardEvent& key) {
  // Only when the mouse enters does the system report which keys were let go meanwhile.
  if (isTaken && !key.repeat) ReleaseAll();
  SetTaken(false);
  static std::map<SDL_Scancode, std::string> held;  // names when pressed, as the layout may change
  const SDL_Scancode place = key.keysym.scancode;
  const bool down = key.type == SDL_KEYDOWN;
  if (key.repeat) return;
  if (down && key.keysym.sym == SDLK_F11) Window::SwitchFullScreen();
  if (down) held[place] = keyboard::NameAt(place, keyboard::Typed);
  if (!held[place].empty()) Input::PressKey(held[place], down);
}

void TakeButton(const SDL_MouseButtonEvent& event) {
  screen::SetByTouch(false);
  const bool down = event.type == SDL_MOUSEBUTTONDOWN;
  // The mouse may have moved while another window had the focus, or this one may have another size by now.
  const bool isTouched = std::ranges::count(fingers, kNone) < std::ssize(fingers);
  if (!isTouched)
    Input::MovePointer(Window::IsMouseCaptured() ? glm::vec2(Window::Size()) / 2.f
                                                 : ToPixels(event.x, event.y));
  if (event.button == SDL_BUTTON_LEFT) Input::PressButton(0, down);
  if (event.button == SDL_BUTTON_RIGHT) Input::PressButton(1, down);
  if (event.button == SDL_BUTTON_MIDDLE) Input::PressButton(2, down);
}

void TakeMotion(const SDL_MouseMotionEvent& motion) {
  if (Input::IsByTouch()) {  // the jump from the finger to the mouse is no movement
    const bool isMoved = motion.xrel != 0 || motion.yrel != 0;
    return isMoved ? screen::SetByTouch(false) : void();
  }
  if (Window::IsMouseCaptured()) {
    lentSince = std::max(lentSince, clock::Real());  // the player plays, even if something covers the mouse
    return Input::MoveLook({motion.xrel, -motion.yrel});
  }
  Input::MovePointer(ToPixels(motion.x, motion.y));
}

/// The Alt of Alt+Tab is reported anew when the window gets the focus, and would free the mouse.
int IsNoAlt(void*, SDL_Event* event) {
  const SDL_Scancode key = event->key.keysym.scancode;
  return event->type != SDL_KEYDOWN || (key != SDL_SCANCODE_LALT && key != SDL_SCANCODE_RALT);
}

void TakeWindow(Uint8 what) {
  switch (what) {
    case SDL_WINDOWEVENT_MINIMIZED:
      return SetMinimized(true);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
      return SetMinimized(false);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return SetFocused(false);
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      SDL_FilterEvents(IsNoAlt, nullptr);
      return SetFocused(true);
    case SDL_WINDOWEVENT_ENTER:
      screen::MeetMouse();
      return SetTaken(false);
    case SDL_WINDOWEVENT_EXPOSED:
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      isPictureLost = true;
  }
}

void Take(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      return device::Quit();
    case SDL_WINDOWEVENT:
      return TakeWindow(event.window.event);
    case SDL_DISPLAYEVENT:
      return screen::KeepWindowInSight();
    case SDL_AUDIODEVICEREMOVED:
      return event.adevice.iscapture || event.adevice.which == 0 ? void() : LoseAudioDevice();
    case SDL_SYSWMEVENT:
      return FollowGrab(ReadXEvent(*event.syswm.msg));
    case SDL_KEYMAPCHANGED:
      return Tell<KeyboardChanged>();
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      return TakeKey(event.key);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return echo.Takes(event) ? void() : TakeButton(event.button);
    case SDL_FINGERDOWN:
    case SDL_FINGERUP:
    case SDL_FINGERMOTION:
      return TakeFinger(event.tfinger);
  }
  if (!isFocused) return;  // what follows is meant for another window
  switch (event.type) {
    case SDL_TEXTINPUT:
      return Input::Type(event.text.text);
    case SDL_MOUSEMOTION:
      return echo.Takes(event) ? void() : TakeMotion(event.motion);
    case SDL_MOUSEWHEEL:
      return Input::MoveWheel(event.wheel.preciseY);
  }
}

/// Lets the system take text only while the player types. For languages such as Chinese it collects letters
/// until they are a word, so keys wouldn't move the player.
void FollowTyping() {
  if (InputField::IsTyping() == static_cast<bool>(SDL_IsTextInputActive())) return;
  InputField::IsTyping() ? SDL_StartTextInput() : SDL_StopTextInput();
}

}  // namespace

WindowFocus GetWindowFocus() {
  if (isMinimized) return WindowFocus::Minimized;
  return isFocused && !isTaken ? WindowFocus::Focused : WindowFocus::Visible;
}

void TakeSystemEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event))
    if (event.type == SDL_QUIT || !device::IsDetached()) Take(event);  // a script ignores all other input
  if (!device::IsDetached()) FollowTyping();
  constexpr double kGlance = 10;  // seconds; a lock screen keeps the keyboard for longer, and has the mouse
  if (clock::Real() - lentSince > kGlance && IsMouseAway()) SetTaken(true);
}

void AwaitSystemEvents(double seconds) { SDL_WaitEventTimeout(nullptr, static_cast<int>(1000 * seconds)); }

bool TakePictureLost() { return std::exchange(isPictureLost, false); }

}  // namespace engine
