// The commands that every script may use.
#include <SDL_keyboard.h>

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/app/AppEvents.hpp"
#include "engine/app/ScriptPlayer.hpp"
#include "engine/app/Sight.hpp"
#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/input/Input.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/scene/Scenes.hpp"

namespace engine::script {
namespace {

constexpr int kTapFrames = 3;    // frames that a tap lasts
constexpr int kDragFrames = 15;  // frames that a drag moves

Routine Frames(int count) {
  while (count-- > 0) co_await NextFrame();
}

/// "W" or "W+Space".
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

Routine Hold(std::string names, double seconds) {
  const auto keys = Keys(names);
  for (const auto& key : keys) Input::PressKey(key, true);
  co_await RealSeconds{seconds};
  for (const auto& key : keys) Input::PressKey(key, false);
  co_await NextFrame();
}

Routine Tap(glm::vec2 point, double seconds = 0) {
  Input::MovePointer(point);
  Input::PressFinger(0, point, true);
  co_await Frames(kTapFrames);
  if (seconds > 0) co_await RealSeconds{seconds};
  Input::PressFinger(0, point, false);
  co_await Frames(2);
}

/// Waits until a finger could reach it.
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

/// Into build/shots/, unless the name tells a folder.
Routine Shot(std::string name) {
  co_await EndOfFrame();
  Renderer::DrawFrame(Canvas::DrawAll);
  const Path file = Path(name).has_parent_path() ? Path(name) : Path("build/shots") / name;
  if (!files::Write(file, Renderer::Screenshot().Png()))
    throw Failure("a picture in " + file.string(), "none");
}

/// On a screen of 1080 x 720, from the upper left.
glm::vec2 PointAt(double x, double y) { return glm::vec2(x / 1080, 1 - y / 720) * glm::vec2(Window::Size()); }

Routine Slide(glm::vec2 start, glm::vec2 end, std::optional<std::string> picture = {}) {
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

/// The short way round, each -180 to 180.
glm::vec2 Turn(const glm::vec2& from, const glm::vec2& to) {
  return glm::mod(to - from + 180.f, glm::vec2(360)) - 180.f;
}

/// Moves the mouse until the view has arrived, whatever the player's sensitivity is.
Routine LookAt(std::function<glm::vec2()> goal) {
  glm::vec2 pixel(0.1f);  // degrees that the view turns for each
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

/// Turns by degrees to the right and up, or to face something.
Routine Look(std::string right, std::optional<double> up) {
  if (up) {
    const glm::vec2 goal = Heading() + glm::vec2(Words{{right}}.Number(0), *up);
    co_await LookAt([=] { return goal; });
    co_return;
  }
  co_await WaitFor(
      '"' + right + '"', [=] { return Find(right); }, [=] { return TellInstead(right); });
  co_await LookAt([thing = Ref(Find(right))] {
    const glm::vec3 way = MiddleOf(*thing) - Camera::Main()->Owner().Position();
    return glm::degrees(
        glm::vec2(std::atan2(way.x, way.z), std::atan2(way.y, glm::length(glm::vec2(way.x, way.z)))));
  });
}

/// `expect "Play"` looks for something active, `expect items "Wood"` into a report; both may begin with "no".
Routine Expect(std::string first, std::optional<std::string> second, std::optional<std::string> third) {
  std::vector<std::string> words{first};
  if (second) words.push_back(*second);
  if (third) words.push_back(*third);
  const std::string what = words.back();
  const bool absent = words.size() > 1 && first == "no";
  const std::string report = words.size() == 2u + absent ? words[absent] : "";

  const auto holds = [=] {
    return absent != (report.empty() ? Find(what) != nullptr : Tell(report).find(what) != std::string::npos);
  };
  const auto found = [=]() -> std::string {
    if (!report.empty()) return '"' + Tell(report) + '"';
    return absent ? "it" : TellInstead(what);
  };
  co_await WaitFor((absent ? "no \"" : "\"") + what + '"', holds, found);
}

Routine Show(std::string scene) {
  Scenes::Load(scene);
  co_await WaitFor(
      "the scene " + scene, [=] { return Scenes::ActiveName() == scene && !Scenes::IsLeaving(); },
      [] { return Scenes::ActiveName(); });
}

const Command kWait("wait SECONDS", [](double seconds) -> Routine { co_await RealSeconds{seconds}; });
const Command kPress("press NAME [SECONDS]", Press);
const Command kHold("hold KEY[+KEY] SECONDS", Hold);
const Command kKey("key KEY", [](std::string key) { return Hold(key, 0); });
const Command kLook("look RIGHT UP, or look NAME", Look);
const Command kTap("tap X Y", [](double x, double y) { return Tap(PointAt(x, y)); });
const Command kMouse("mouse RIGHT UP", [](float right, float up) -> Routine {
  Input::MoveLook({right, up});
  co_await Frames(2);
});
const Command kSlide("slide X Y TO_X TO_Y", [](double x, double y, double toX, double toY) {
  return Slide(PointAt(x, y), PointAt(toX, toY));
});
const Command kPoint("point NAME", Point);
const Command kDrag("drag FROM TO [PICTURE.png]", Drag);
const Command kType("type TEXT", [](std::string text) -> Routine {
  Input::Type(text);
  co_await Frames(2);
});
const Command kShot("shot PICTURE.png", Shot);
const Command kExpect("expect [no] [REPORT] TEXT", Expect);
const Command kPrint("print REPORT", [](std::string report) { std::printf("%s\n", Tell(report).c_str()); });
const Command kTime("time FRAMESx", [](std::string speed) {
  if (speed.ends_with('x')) speed.pop_back();
  Player::SetSpeed(std::max(1, int(Words{{speed}}.Number(0))));
});
const Command kScene("scene NAME", Show);
const Command kSize("size WIDTH HEIGHT", [](int width, int height) -> Routine {
  Window::SetSize({width, height});
  co_await Frames(2);
});
const Command kRestart("restart [SECONDS]",
                       [](std::optional<double> closed) { Player::AskForRestart(closed.value_or(0)); });
/// What the game still writes at its end goes to the folder that is left behind.
const Command kKill("kill", [] {
  const Path left = files::Saved(), found = files::NewName(left);
  std::vector<std::filesystem::directory_entry> entries(std::filesystem::directory_iterator(left), {});
  files::SetSaved(found);
  for (const auto& entry : entries)
    std::filesystem::copy(entry, found / entry.path().filename(), std::filesystem::copy_options::recursive);
  Player::AskForRestart(0);
});
const Command kAway("away SECONDS", [](double seconds) {
  auto& paused = Scenes::RunServices().Get<AppPaused>();
  paused.Fire(true);
  clock::Advance(seconds);
  paused.Fire(false);
});

}  // namespace
}  // namespace engine::script
