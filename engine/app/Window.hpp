// The one window of the process with its OpenGL context, visible or offscreen. It stays open until the
// program ends.
#pragma once

#include <glm/vec2.hpp>
#include <string>

namespace engine {

struct WindowSettings {
  std::string Title = "Poldra";
  glm::ivec2 Size{1080, 720};
  bool Offscreen = false;
  bool Kept = false;  // opens as the player left it, or as it suits the screen
};

class Window {
 public:
  /// Opens it at the first call; later calls only change the size. Tests call it with Offscreen.
  static void Open(const WindowSettings& settings);
  static bool IsOpen();
  static glm::ivec2 Size();  // in pixels
  static void SetSize(const glm::ivec2& size);
  static void SwitchFullScreen();
  static void Keep();  // how it is now, for the next start
  static void Show();  // what has been drawn
  /// Loading a scene takes more than playing it. This is too slow for between two pictures that move.
  static void GiveBackMemory();
  /// The mouse looks around and can't leave; it is in the middle then, and afterwards.
  static void SetPointerHeld(bool held);
  static bool IsPointerHeld();  // and not while fingers play
  static void* Handle();        // the window library's
};

}  // namespace engine
