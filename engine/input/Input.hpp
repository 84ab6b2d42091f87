// Keys, mouse and fingers. The mouse counts as the first finger. Positions are pixels from the bottom left.
#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A key by the name on it: "W", "Space", "Escape", "Left Shift", "1". Keyboard.hpp tells which key of the
/// player's keyboard that is.
using Key = std::string_view;

struct Finger {
  int id = 0;
  glm::vec2 position{0}, pressed{0}, moved{0};  // moved: since the last frame
  bool down = false, wentDown = false, wentUp = false;
};

class Input {
 public:
  static bool IsDown(Key key);
  static bool IsHeld(Key key);    // also while the keys rest, as far as known
  static bool WentDown(Key key);  // in this frame
  static bool WentUp(Key key);
  static bool WasTapped(Key key);      // went up, without Shift, and no other key went down meanwhile
  static const std::string& Struck();  // the key that went down in this frame, the last one of several
  static const std::string& Typed();   // text entered in this frame

  static const std::vector<Finger>& Fingers();  // those that are down or went up in this frame
  static const Finger& Pointer();               // the mouse or the first finger, also while up
  static glm::vec2 Look();                      // how far the captured mouse moved, in pixels
  static float Wheel();                         // notches; above 0 when turned away from the player
  static bool IsByTouch();                      // whether the player last used fingers, not a mouse

  // What a device or a script does. All but `SetByTouch` wait for the next frame, and the end of a quick tap
  // mostly for the one after.
  static void PressKey(Key key, bool down);
  static void Type(const std::string& text);
  static void MovePointer(const glm::vec2& position);
  static void MoveLook(const glm::vec2& pixels);
  static void PressButton(int button, bool down);  // 0 left, 1 right, 2 middle
  static void MoveWheel(float notches);
  static void PressFinger(int id, const glm::vec2& position, bool down);
  static void MoveFinger(int id, const glm::vec2& position);
  static void SetByTouch(bool on);
  static void RestKeys(bool on);  // while the desktop has the keyboard; those still held afterwards go on
  static void ReleaseAll();       // when the window loses its focus: all is up, but nothing "went up"

  static void BeginFrame();
};

}  // namespace engine
