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
  /// Opens the window at the first call; later calls only change the size. Tests call it with Offscreen.
  static void Open(const WindowSettings& settings);
  static bool IsOpen();
  static glm::ivec2 Size();  // in pixels
  static void SetSize(const glm::ivec2& size);
  static void SwitchFullScreen();
  static void Keep();         // stores position and size for the next start
  static void SwapBuffers();  // puts the drawn frame on the screen
  /// Gives unused memory back to the system, such as after a scene was loaded. Too slow for every frame.
  static void GiveBackMemory();
  /// Captures the mouse or lets it go. A captured mouse only turns the view and can't leave the window.
  /// Afterwards the pointer is in the middle, but on Wayland where it was captured.
  static void CaptureMouse(bool captured);
  static bool IsMouseCaptured();  // never while the player uses fingers
  static void* Handle();          // the window library's handle
};

}  // namespace engine
