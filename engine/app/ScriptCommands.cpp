// The commands that every script may use.
#include "engine/app/AppEvents.hpp"
#include "engine/app/ScriptInput.hpp"
#include "engine/app/ScriptObjects.hpp"
#include "engine/app/ScriptRunner.hpp"
#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Scenes.hpp"

namespace engine::script {
namespace {

/// Turns the view by degrees to the right and up, or to the thing that `right` names.
Routine Look(std::string right, std::optional<double> up) {
  if (up) {
    const glm::vec2 goal = Heading() + glm::vec2(Words{{right}}.Number(0), *up);
    co_await LookAt([=] { return goal; });
    co_return;
  }
  co_await WaitFor(
      '"' + right + '"', [=] { return Find(right); }, [=] { return TellInstead(right); });
  co_await LookAtPlace([thing = Ref(Find(right))] { return MiddleOf(*thing); });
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
    return absent != (report.empty() ? Find(what) != nullptr : Contains(Tell(report), what));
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
  Runner::SetSpeed(std::max(1, int(Words{{speed}}.Number(0))));
});
const Command kScene("scene NAME", Show);
const Command kSize("size WIDTH HEIGHT", [](int width, int height) -> Routine {
  Window::SetSize({width, height});
  co_await Frames(2);
});
const Command kWorld("world PART", [](float part) { Renderer::SetRenderScale(std::clamp(part, 0.1f, 1.f)); });
const Command kRestart("restart [SECONDS]",
                       [](std::optional<double> closed) { Runner::AskForRestart(closed.value_or(0)); });
const Command kKill("kill", Runner::Kill);
const Command kAway("away SECONDS", [](double seconds) {
  auto& paused = Scenes::RunServices().Get<AppPaused>();
  paused.Fire(true);
  clock::Advance(seconds);
  paused.Fire(false);
});

}  // namespace
}  // namespace engine::script
