#include "engine/app/Window.hpp"

#include <SDL.h>
#include <dlfcn.h>
#include <epoxy/gl.h>
#include <malloc.h>

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "engine/app/Screen.hpp"
#include "engine/app/WindowPlace.hpp"
#include "engine/app/XEvents.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/StartupError.hpp"
#include "engine/graphics/Bitmap.hpp"
#include "engine/input/Input.hpp"
#include "engine/storage/Files.hpp"

namespace engine {
namespace {

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
bool offscreen = false;
bool isOnWayland = false;            // and not on an X server for Wayland
Lasting<bool> mouseCaptured{false};  // whether the game wants the mouse captured
bool isRelative = false;             // whether the system has captured the mouse
SDL_Point pointer{};                 // where it was captured, or has last entered
WindowPlace place;                   // position and size before the window filled the screen

[[noreturn]] void Fail(const char* what) { throw StartupError(what, SDL_GetError()); }

/// Keeps freed memory in the program, in one store for all threads. Without a graphics card each frame takes
/// many megabytes and frees them. Fetching them anew can take longer than drawing.
void KeepMemory() {
  mallopt(M_ARENA_MAX, 1);
  mallopt(M_MMAP_THRESHOLD, 32 << 20);
  mallopt(M_TRIM_THRESHOLD, 512 << 20);
}

void (*lastCall)() = nullptr;

/// Sets a handler of the X server's library by the function `setter`. Does nothing on screens without an X
/// server.
template <class... Arguments>
void HandOver(const char* setter, int (*handler)(Arguments...)) {
  void* const server = dlopen("libX11.so.6", RTLD_NOW | RTLD_NOLOAD);
  using Set = void* (*)(int (*)(Arguments...));
  if (const auto set = server ? reinterpret_cast<Set>(dlsym(server, setter)) : nullptr) set(handler);
}

/// Called for each request that the X server refuses, and logs the first. The library's own handler would end
/// the program, and nobody would learn which driver is missing.
int OnServerError(void*, void*) {
  static bool isTold = false;
  if (!std::exchange(isTold, true)) LogWarning("the X server refuses something");
  return 0;
}

/// Called when the X server has gone, whose library would end the program right afterwards.
int OnServerGone(void*) {
  offscreen = true;  // nobody may ask that server for anything any more
  lastCall();
  std::_Exit(1);
}

/// Whether the desktop would capture the mouse. One with Wayland captures only a mouse that is in the window
/// already, and GNOME's X server for Wayland also needs the keyboard there.
bool CanCapture() {
  if (isOnWayland) return SDL_GetMouseFocus();
  return !IsOnGnomesServer() || (SDL_GetMouseFocus() && SDL_GetKeyboardFocus());
}

/// Makes the system capture or release the mouse as the game wants it.
void HoldMouse() {
  const bool captures = Window::IsMouseCaptured() && CanCapture();
  if (offscreen || std::exchange(isRelative, captures) == captures) return;
  if (captures) SDL_GetMouseState(&pointer.x, &pointer.y);
  SDL_SetRelativeMouseMode(isRelative ? SDL_TRUE : SDL_FALSE);
}

SDL_Window* Create(const std::string& title, const glm::ivec2& at, const glm::ivec2& size, Uint32 flags) {
  SDL_Window* created =
      SDL_CreateWindow(title.c_str(), at.x, at.y, size.x, size.y, SDL_WINDOW_OPENGL | flags);
  if (created == nullptr) Fail("NoDriver");
  return created;
}

Monitor MonitorAt(int number) {
  SDL_Rect room{0, 0, WindowPlace::kDrawnFor.x, WindowPlace::kDrawnFor.y};
  SDL_GetDisplayUsableBounds(number, &room);
  return {{room.x, room.y}, {room.w, room.h}};
}

std::vector<Monitor> Monitors() {
  std::vector<Monitor> monitors;
  for (int number = 0; number < std::max(1, SDL_GetNumVideoDisplays()); ++number)
    monitors.push_back(MonitorAt(number));
  return monitors;
}

void SetIcon() {
  Bitmap icon = Bitmap::Decode(files::Read(files::Made("icon.png")).value_or(""));
  if (icon.IsEmpty()) return;
  SDL_Surface* const surface =
      SDL_CreateRGBSurfaceWithFormat(0, icon.width, icon.height, 32, SDL_PIXELFORMAT_RGBA32);
  if (surface == nullptr) return;
  for (int y = 0; y < icon.height; ++y)
    std::copy_n(icon.At(0, icon.height - 1 - y), 4 * icon.width,
                static_cast<std::uint8_t*>(surface->pixels) + y * surface->pitch);
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

void LogDriver() {
  const auto text = [](GLenum name) { return std::string(reinterpret_cast<const char*>(glGetString(name))); };
  LogInfo("drawn by " + text(GL_RENDERER) + ", OpenGL " + text(GL_VERSION));
}

/// How wide the window's frame is on the left and at the top. The position of a window is where its frame
/// begins.
glm::ivec2 FrameSize() {
  int top = 0, left = 0;
  SDL_GetWindowBordersSize(window, &top, &left, nullptr, nullptr);
  return {left, top};
}

void NotePlace() {
  const Uint32 flags = SDL_GetWindowFlags(window);
  place.FullScreen = flags & SDL_WINDOW_FULLSCREEN;
  if (!place.FullScreen) place.Maximized = flags & SDL_WINDOW_MAXIMIZED;
  if (place.FullScreen || place.Maximized)
    return place.MoveTo(MonitorAt(std::max(0, SDL_GetWindowDisplayIndex(window))));
  SDL_GetWindowSize(window, &place.Width, &place.Height);
  SDL_GetWindowPosition(window, &place.At.x, &place.At.y);
  place.At -= FrameSize();
}

void Put(const WindowPlace& there) {
  if (there.Maximized) return SDL_MaximizeWindow(window);
  const glm::ivec2 at = there.At + FrameSize();
  SDL_SetWindowSize(window, there.Width, there.Height);
  SDL_SetWindowPosition(window, at.x, at.y);
}

}  // namespace

void Window::Open(const WindowSettings& settings) {
  if (IsOpen()) {
    SetSize(settings.Size);
    return;
  }
  KeepMemory();
  offscreen = settings.Offscreen;
  if (offscreen) {
    SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
    SDL_setenv("LP_NUM_THREADS", "0", 0);  // see `HoldPass` in Gl.cpp
  }
  // Names the drivers that show something. Without a screen the library would choose another one.
  if (!offscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland,KMSDRM");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  SDL_SetHint(SDL_HINT_APP_NAME, settings.Title.c_str());
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("NoScreen");
  isOnWayland = std::string_view(SDL_GetCurrentVideoDriver()) == "wayland";
  HandOver("XSetErrorHandler", OnServerError);
  SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);  // see XEvents.hpp

  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // faster without depth; the world has a frame buffer of its own
  SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
  Uint32 flags = offscreen ? 0 : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  glm::ivec2 at(SDL_WINDOWPOS_CENTERED), size = settings.Size;
  if (settings.Kept) {
    place = WindowPlace::Kept().FittedTo(Monitors());
    at = place.At;
    size = {place.Width, place.Height};
    if (place.FullScreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    if (place.Maximized) flags |= SDL_WINDOW_MAXIMIZED;
  }
  window = Create(settings.Title, at, size, flags);
  if (!offscreen) {
    SDL_SetWindowMinimumSize(window, WindowPlace::kLeast.x, WindowPlace::kLeast.y);
    SetIcon();
  }
  context = SDL_GL_CreateContext(window);
  if (context == nullptr) Fail("NoDriver");
  LogDriver();
  SDL_GL_SetSwapInterval(offscreen ? 0 : 1);
}

bool Window::IsOpen() { return context != nullptr; }

glm::ivec2 Window::Size() {
  glm::ivec2 size{0};
  if (window != nullptr) SDL_GL_GetDrawableSize(window, &size.x, &size.y);
  return size;
}

void Window::SetSize(const glm::ivec2& size) {
  if (size == Size()) return;
  if (!offscreen) {
    SDL_SetWindowSize(window, size.x, size.y);
    return;
  }
  // The buffer of an offscreen window keeps its first size, so another window takes over the context.
  SDL_Window* old = window;
  window = Create(SDL_GetWindowTitle(old), glm::ivec2(SDL_WINDOWPOS_CENTERED), size, 0);
  if (SDL_GL_MakeCurrent(window, context) != 0) Fail("NoDriver");
  SDL_DestroyWindow(old);
}

void Window::SwitchFullScreen() {
  NotePlace();
  SDL_SetWindowFullscreen(window, place.FullScreen ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
  if (place.FullScreen) Put(place.FittedTo(Monitors()));
}

void screen::KeepWindowInSight() {
  NotePlace();
  const WindowPlace fitted = place.FittedTo(Monitors());
  if (!place.FullScreen && fitted.At != place.At) Put(fitted);
}

void Window::Keep() {
  NotePlace();
  place.Keep();
}

void Window::GiveBackMemory() {
  // The shader compiler takes its memory again for the next shader.
  if (epoxy_gl_version() >= 41 || epoxy_has_gl_extension("GL_ARB_ES2_compatibility"))
    glReleaseShaderCompiler();
  malloc_trim(0);
}

void Window::SwapBuffers() { SDL_GL_SwapWindow(window); }

void Window::CaptureMouse(bool captured) {
  if (std::exchange(*mouseCaptured, captured) == captured || Input::IsByTouch()) return;
  Input::MovePointer(glm::vec2(Size()) / 2.f);
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  // On Wayland the pointer appears where it was captured, and the window library has to learn that.
  const SDL_Point there = isOnWayland ? pointer : SDL_Point{width / 2, height / 2};
  // Before `HoldMouse` shows the pointer: a Wayland desktop lets programs move only a hidden one.
  if (!captured && !offscreen) SDL_WarpMouseInWindow(window, there.x, there.y);
  HoldMouse();
}

bool Window::IsMouseCaptured() { return mouseCaptured && !Input::IsByTouch(); }

void screen::MeetMouse() {
  SDL_GetMouseState(&pointer.x, &pointer.y);
  HoldMouse();
}

void screen::FollowKeyboard() {
  if (isOnWayland) return;  // there the window library does it
  // The mouse would appear where the player's turns have taken it, at the edge of the window.
  if (isRelative && !CanCapture()) {
    glm::ivec2 at, size;
    SDL_GetWindowPosition(window, &at.x, &at.y);
    SDL_GetWindowSize(window, &size.x, &size.y);
    SDL_WarpMouseGlobal(at.x + size.x / 2, at.y + size.y / 2);
  }
  HoldMouse();
}

void screen::SetByTouch(bool on) {
  Input::SetByTouch(on);
  HoldMouse();
}

void screen::BeforeItsEnd(void (*call)()) {
  lastCall = call;
  HandOver("XSetIOErrorHandler", OnServerGone);
}

void* Window::Handle() { return window; }

}  // namespace engine

// The leak checker calls these functions. The window stays open until the end, and its software driver keeps
// memory that the checker only sometimes finds a pointer to. The checker can even crash on what the driver
// keeps for each thread. SDL lets go of the desktop's message bus without closing it.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:swrast_dri.so\nleak:libgallium\nleak:libGLX_mesa\nleak:libdbus-1.so";
}
extern "C" const char* __lsan_default_options() { return "print_suppressions=0:intercept_tls_get_addr=0"; }
