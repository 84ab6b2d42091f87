#include "engine/app/ScriptInput.hpp"

#include <SDL_keyboard.h>

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/app/Script.hpp"
#include "engine/app/ScriptObjects.hpp"
#include "engine/app/Window.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/input/Input.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/storage/Files.hpp"

namespace engine::script {
namespace {

constexpr int kTapFrames = 3;    // frames that a tap lasts
constexpr int kDragFrames = 15;  // frames that a drag moves

/// The single keys of "W" or "W+Space".
std::vector<std::string> Keys(const std::string& names) {
  std::vector<std::string> keys;
  for (size_t from = 0; from <= names.size();) {
    const size_t to = std::min(names.find('+', from), names.size());
    keys.push_back(names.substr(from, to - from));
    from = to + 1;
    if (SDL_GetKeyFromName(keys.back().c_str()) == SDLK_UNKNOWN)
      throw Failure("the name on a key, such as W, Space or Escape", '"' + keys.back() + '"');
  }
  return keys;
}

/// Waits until a finger could reach the object with this name, and puts its position into `point`.
Routine Reach(std::string name, glm::vec2* point) {
  const auto see = [=] {
    const Object* const object = Find(name);
    const auto place = object ? PointOf(*object) : std::nullopt;
    if (!place || CoverOf(*object, *place)) return false;
    *point = *place;
    return true;
  };
  const auto tell = [=]() -> std::string {
    const Object* const object = Find(name);
    if (!object) return TellInstead(name);
    const auto place = PointOf(*object);
    return place ? "it covered by " + CoverOf(*object, *place)->Name() : "it out of sight";
  };
  co_await WaitFor('"' + name + "\" on the screen", see, tell);
}

/// The degrees from one direction to another the short way round, each -180 to 180.
glm::vec2 Turn(const glm::vec2& from, const glm::vec2& to) {
  return glm::mod(to - from + 180.f, glm::vec2(360)) - 180.f;
}

}  // namespace

glm::vec2 PointAt(double x, double y) { return glm::vec2(x / 1080, 1 - y / 720) * glm::vec2(Window::Size()); }

Routine Frames(int count) {
  while (count-- > 0) co_await NextFrame();
}

Routine Hold(std::string names, double seconds) {
  const auto keys = Keys(names);
  for (const auto& key : keys) Input::PressKey(key, true);
  co_await RealSeconds{seconds};
  for (const auto& key : keys) Input::PressKey(key, false);
  co_await NextFrame();
}

Routine Tap(glm::vec2 point, double seconds) {
  Input::MovePointer(point);
  Input::PressFinger(0, point, true);
  co_await Frames(kTapFrames);
  if (seconds > 0) co_await RealSeconds{seconds};
  Input::PressFinger(0, point, false);
  co_await Frames(2);
}

Routine Press(std::string name, std::optional<double> seconds) {
  glm::vec2 point;
  co_await Reach(name, &point);
  co_await Tap(point, seconds.value_or(0));
}

Routine Point(std::string name) {
  glm::vec2 point;
  co_await Reach(name, &point);
  Input::MovePointer(point);
  co_await Frames(2);
}

Routine Shot(std::string name) {
  co_await EndOfFrame();
  Renderer::DrawFrame(Canvas::DrawAll);
  const Path file = Path(name).has_parent_path() ? Path(name) : Path("build/shots") / name;
  if (!files::Write(file, Renderer::Screenshot().Png()))
    throw Failure("a picture in " + file.string(), "none");
}

Routine Slide(glm::vec2 start, glm::vec2 end, std::optional<std::string> picture) {
  Input::MovePointer(start);
  Input::PressFinger(0, start, true);
  for (int frame = 1; frame <= kDragFrames; ++frame) {
    co_await NextFrame();
    Input::MoveFinger(0, glm::mix(start, end, float(frame) / kDragFrames));
  }
  co_await Frames(2);
  if (picture) co_await Shot(*picture);
  Input::PressFinger(0, end, false);
  co_await Frames(2);
}

Routine Drag(std::string from, std::string to, std::optional<std::string> picture) {
  glm::vec2 start, end;
  co_await Reach(from, &start);
  co_await Reach(to, &end);
  co_await Slide(start, end, picture);
}

glm::vec2 Heading() {
  const Camera* const camera = Camera::Main();
  if (!camera) throw Failure("a main camera", "none");
  const glm::vec3 angles = camera->Owner().Angles();
  return {angles.y, -angles.x};
}

Routine LookAt(std::function<glm::vec2()> goal) {
  glm::vec2 pixel(0.1f);  // degrees that the view turns for each pixel of the mouse
  for (int tries = 0; tries < 20; ++tries) {
    const glm::vec2 start = Heading(), way = Turn(start, goal());
    if (glm::length(way) < 0.5f) co_return;
    const glm::vec2 pixels = glm::clamp(way / pixel, -400.f, 400.f);
    Input::MoveLook(pixels);
    glm::vec2 last;
    int frames = 0;
    do {
      last = Heading();
      co_await NextFrame();
    } while (glm::length(Turn(last, Heading())) > 0.05f && ++frames < 20);
    const glm::vec2 turned = Turn(start, Heading());
    for (int axis = 0; axis < 2; ++axis)
      if (std::abs(turned[axis]) > 0.5f && std::abs(pixels[axis]) > 1)
        pixel[axis] = std::clamp(turned[axis] / pixels[axis], 0.01f, 10.f);
  }
  const glm::vec2 left = Turn(Heading(), goal());
  throw Failure("the view to turn there",
                std::to_string(int(left.x)) + " and " + std::to_string(int(left.y)) + " degrees missing");
}

Routine LookAtPlace(std::function<glm::vec3()> place) {
  co_await LookAt([place] {
    const glm::vec3 way = place() - Camera::Main()->Owner().Position();
    return glm::degrees(
        glm::vec2(std::atan2(way.x, way.z), std::atan2(way.y, glm::length(glm::vec2(way.x, way.z)))));
  });
}

}  // namespace engine::script
