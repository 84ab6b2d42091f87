#include "engine/app/App.hpp"

#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <thread>

#include "engine/app/AppEvents.hpp"
#include "engine/app/Device.hpp"
#include "engine/app/LogFile.hpp"
#include "engine/app/Memory.hpp"
#include "engine/app/Rest.hpp"
#include "engine/app/Screen.hpp"
#include "engine/app/ScriptRunner.hpp"
#include "engine/app/SystemEvents.hpp"
#include "engine/app/Window.hpp"
#include "engine/audio/AudioDevice.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/RestTime.hpp"
#include "engine/base/StartupError.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/DynamicResolution.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/input/Input.hpp"
#include "engine/interface/Pointer.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/network/Http.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/SceneLoading.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"
#include "engine/services/Services.hpp"
#include "engine/storage/SettingsStore.hpp"

namespace engine {
namespace {

constexpr double kScriptFrame = 1.0 / 60;
constexpr double kStandstill = 2;  // seconds; longer pauses, as for loading a scene, count as kLongestFrame
constexpr int kUnplayedPictures = 10;  // frames a second while the game loads behind another window
constexpr int kUnseenFrames = 6;       // least frames that an offscreen script plays for each drawn one
constexpr clock::Ticks kScriptStart = clock::kUnixEpoch + 1'777'971'600 * clock::kTicksPerSecond;

constexpr char kFlags[] =
    "  --scene NAME     begins with this scene\n"
    "  --data FOLDER    keeps what the player has there\n"
    "  --script FILE    plays by itself, as docs/play-script.md tells; - for what is typed\n"
    "  --offscreen      needs no screen\n"
    "  --help           shows these flags\n";

struct WrongFlag : std::runtime_error {
  using std::runtime_error::runtime_error;
};

struct Options {
  std::string scene, data, script;
  bool offscreen = false, help = false;

  explicit Options(const std::vector<std::string>& arguments) {
    for (size_t index = 0; index < arguments.size(); ++index) {
      const std::string& flag = arguments[index];
      const auto value = [&] {
        if (++index == arguments.size() || arguments[index].empty()) throw WrongFlag(flag + " needs a value");
        return arguments[index];
      };
      if (flag == "--scene")
        scene = value();
      else if (flag == "--data")
        data = value();
      else if (flag == "--script")
        script = value();
      else if (flag == "--offscreen")
        offscreen = true;
      else if (flag == "--help")
        help = true;
      else
        throw WrongFlag("there is no flag " + flag);
    }
  }
};

/// Runs `function` and logs its exception, so that the rest of the frame goes on.
template <class Function>
void Guard(const char* what, Function function) {
  try {
    function();
  } catch (const std::exception& error) {
    LogException(what, error);
  }
}

/// Calls the services that last as long as the program, then those of the scene.
void EachContainer(void (Container::*call)()) {
  Container& run = Scenes::RunServices();
  (run.*call)();
  Container& scene = Scenes::Services();
  if (&scene != &run) (scene.*call)();
}

const double programStart = clock::Measured();
double firstPicture = 0;

void Draw() {
  Renderer::DrawFrame(Canvas::DrawAll);
  Window::SwapBuffers();
  if (firstPicture == 0) firstPicture = clock::Measured();
  // Gives unused memory back for each new scene and every 20 seconds.
  constexpr double kEach = 20;  // seconds
  static std::string shown;
  static double last = 0;
  if (shown == Scenes::ActiveName() && clock::Measured() < last + kEach) return;
  shown = Scenes::ActiveName();
  last = clock::Measured();
  Window::GiveBackMemory();
}

const script::Report kSpeed("speed", [] {
  constexpr int kFrames = 60;
  double playing = 0, slowest = 0;
  const double start = clock::Measured();
  double last = start;
  for (int frame = 0; frame < kFrames; ++frame) {
    RunFrame(kScriptFrame);
    playing += clock::Measured() - last;
    Draw();
    if (frame == kFrames - 1) Renderer::Screenshot();  // waits until the frame is drawn
    slowest = std::max(slowest, clock::Measured() - last);
    last = clock::Measured();
  }
  const double all = clock::Measured() - start;
  return Format(
      "{0} pictures a second with {1} triangles, the slowest in {2} ms; the game itself takes {3} µs "
      "for each; the first one after {4} ms; {5} MB",
      int(kFrames / all), Renderer::DrawnTriangles(), int(1000 * slowest), int(1e6 * playing / kFrames),
      int(1000 * (firstPicture - programStart)), HeldMegabytes());
});

const script::Report kUptime("uptime", [] {
  return Format("{0} ms since the start", int(1000 * (clock::Measured() - programStart)));
});

/// A new folder, deleted when the program ends.
class FreshFolder {
 public:
  FreshFolder() : _path(files::NewName(std::filesystem::temp_directory_path())) {}
  ~FreshFolder() {
    std::error_code error;
    std::filesystem::remove_all(_path, error);
  }
  const Path& Get() const { return _path; }

 private:
  Path _path;
};

class Program {
 public:
  Program(const std::string& firstScene, const Options& options)
      : _scene(options.scene.empty() ? firstScene : options.scene), _offscreen(options.offscreen) {
    if (!options.script.empty()) {
      clock::Detach(kScriptStart);
      device::Detach();
      Chance().Seed(1);
      if (options.data.empty()) _fresh.emplace();
    }
    if (_fresh || !options.data.empty()) files::SetSaved(_fresh ? _fresh->Get() : Path(options.data));
    if (!files::HoldSaved()) throw StartupError("AlreadyRunning");
    KeepLog(files::Saved() / "log.txt");
    if (IsPlayed()) ShowLogFrom(LogLevel::Warning);
    if (_offscreen) setenv("SDL_AUDIODRIVER", "dummy", 0);
    if (!options.script.empty()) _script.emplace(options.script);
    Window::Open({.Offscreen = _offscreen, .Kept = IsPlayed()});
    if (IsPlayed()) screen::BeforeItsEnd(Quit);
    Start();
  }
  ~Program() { Scenes::Close(); }

  /// Plays until the program ends. Returns what went wrong in a script, or "".
  std::string Play() {
    while (!device::IsQuitting() && !(_script && _script->IsOver())) {
      TakeSystemEvents();
      _script ? PlayScript() : PlayOn();
    }
    Close();
    if (IsPlayed()) Window::Keep();
    return _script ? _script->Error() : "";
  }

 private:
  void Start() {
    Container& run = Scenes::RunServices();
    run.Bind<AppPaused>();
    run.Bind<AppFocused>();
    run.Bind<AppResting>();
    run.Bind<KeyboardChanged>();
    run.Bind<AppQuitting>();
    run.Bind<Http>();
    BindServices(run);
    if (IsPlayed()) ShowBriefly("Opening", DrawOpening);  // shown while a slow disk reads what follows
    Scenes::Load(_scene);
    Scenes::ChangeIfAsked();
  }

  /// Whether a person plays in a window.
  bool IsPlayed() const { return !_offscreen && !_script; }

  /// Gives requests that were sent on quitting a moment to arrive.
  static void FinishRequests() {
    constexpr std::chrono::seconds kMoment(2);
    auto& http = Scenes::RunServices().Get<Http>();
    const auto end = std::chrono::steady_clock::now() + kMoment;
    while (!http.IsIdle() && std::chrono::steady_clock::now() < end) http.Poll(0.02);
  }

  static void Quit() {
    Guard("quitting", [] {
      Scenes::RunServices().Get<AppQuitting>().Fire();
      FinishRequests();
    });
  }

  static void Close() {
    Quit();
    Scenes::Close();
  }

  /// Starts the game as a new process would, `closed` seconds later.
  void Restart(double closed) {
    Close();
    script::Runner::OnClosed();
    LastingValue::ResetAll();
    ForgetAssets();
    Input::ReleaseAll();
    const clock::Ticks then = clock::Utc() + static_cast<clock::Ticks>(closed * clock::kTicksPerSecond);
    clock::Reset();
    clock::Detach(then);
    Start();
  }

  void PlayOn() {
    const double now = clock::Measured();
    const double passed = now - std::exchange(_last, now);
    const double frame = passed < kStandstill ? passed : clock::kLongestFrame;
    FindAudioDevice();
    if (_rest.Update()) {
      if (TakePictureLost()) DrawStill();
      return Rest::GoOn(frame);
    }
    RunFrame(frame);
    if (GetWindowFocus() != WindowFocus::Minimized) Draw();
    const bool isPlayed = GetWindowFocus() == WindowFocus::Focused;
    if (isPlayed) _resolution.Take(clock::Measured() - now, Window::Size().y);
    Renderer::SetRenderScale(_resolution.Part(), _resolution.Swings());
    Await(isPlayed ? device::FrameRate() : kUnplayedPictures);
  }

  /// Draws the opening picture until the desktop has given the window its final size.
  static void DrawOpening() {
    do {
      DrawStill();
      AwaitSystemEvents(0.1);
      TakeSystemEvents();
    } while (TakePictureLost());
  }

  static void DrawStill() {
    Canvas::LayOutAll();
    Draw();
  }

  void PlayScript() {
    const int frames =
        _offscreen ? std::max(script::Runner::Speed(), kUnseenFrames) : script::Runner::Speed();
    for (int frame = 0; frame < frames && !_script->IsOver() && !device::IsQuitting(); ++frame) {
      AwaitAnswers();
      _script->PlayFrame([] { RunFrame(kScriptFrame); });
      const auto closed = _script->WantsRestart();
      if (!closed) continue;
      Restart(*closed);
      _script->GoOn();
    }
    Draw();
    if (!_offscreen) Await(device::FrameRate());
  }

  /// Waits for the disk, and for requests that this machine answers itself. So a script plays the same way on
  /// a busy machine.
  static void AwaitAnswers() {
    Container& run = Scenes::RunServices();
    const auto* const settings = run.Try<SettingsStore>();
    while (settings && settings->IsBusy()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    const auto* const server = run.Try<script::IDelaysAnswers>();
    const auto isHeld = [=](int port) { return server && server->IsDelaying(port); };
    while (run.Get<Http>().IsBusy(isHeld)) run.Get<Http>().Poll(0.01);
  }

  /// Waits until the next frame is due, so that at most `pictures` are drawn a second, also on a faster
  /// screen.
  void Await(int pictures) {
    _next = std::max(_next + 1.0 / pictures, clock::Measured() - 0.01);
    const double left = _next - clock::Measured();
    if (left > 0.002) std::this_thread::sleep_for(std::chrono::duration<double>(left));
  }

  std::string _scene;
  bool _offscreen;
  std::optional<FreshFolder> _fresh;
  std::optional<script::Runner> _script;
  double _last = clock::Measured();
  double _next = 0;
  DynamicResolution _resolution;
  Rest _rest;
};

void QuitOnSignal(int signal) {
  device::Quit();
  if (signal == SIGINT) std::signal(signal, SIG_DFL);  // a second Ctrl+C ends a program that hangs
}

/// The message for the player. When nothing can be saved, the message says so in place of the error, as many
/// errors come from that.
std::string Explain(const std::exception& error, const StartTexts& texts) {
  if (const auto* const failure = dynamic_cast<const StartupError*>(&error))
    return Format(texts(failure->Text), failure->Detail);
  const files::SaveTrouble trouble = files::WhyNotSaved();
  if (trouble == files::SaveTrouble::None) return error.what();
  return Format(texts(trouble == files::SaveTrouble::DiskIsFull ? "DiskIsFull" : "MayNotWrite"),
                files::Saved().string());
}

/// Logs the error, and also shows it in a window when a person plays.
int Fail(const std::string& why, bool inWindow) {
  LogError(why);
  if (inWindow) device::ShowError(why);
  return 1;
}

}  // namespace

void RunFrame(double seconds) {
  clock::Advance(seconds);
  Guard("requests", [] {
    if (auto* const http = Scenes::RunServices().Try<Http>()) http->Poll();
  });
  Input::BeginFrame();
  Guard("the pointer", Pointer::SendEvents);
  physics::Advance([] { EachContainer(&Container::FixedTick); },
                   [] { World::Routines().ResumeAfterPhysicsStep(); });
  World::FrameCallbacks();
  EachContainer(&Container::Tick);
  World::Routines().ResumeAfterTicks();
  Guard("tweens", AdvanceTweens);
  World::LateFrameCallbacks();
  EachContainer(&Container::LateTick);
  Canvas::LayOutAll();
  World::Routines().ResumeAtEndOfFrame();
  World::EndFrame();
  Scenes::ChangeIfAsked();
}

int RunApp(const std::string& firstScene, const std::vector<std::string>& arguments,
           const StartTexts& texts) {
  std::signal(SIGINT, QuitOnSignal);
  std::signal(SIGTERM, QuitOnSignal);
  std::signal(SIGHUP, QuitOnSignal);
  bool isPlayed = false;
  try {
    const Options options(arguments);
    isPlayed = options.script.empty() && !options.offscreen;
    if (options.help) return std::printf("Poldra %s\n%s", device::Version().c_str(), kFlags), 0;
    const std::string error = Program(firstScene, options).Play();
    return error.empty() ? 0 : Fail(error, false);
  } catch (const WrongFlag& error) {
    std::fprintf(stderr, "%s\n%s", error.what(), kFlags);
    return 2;
  } catch (const std::exception& error) {
    return Fail(Explain(error, texts), isPlayed);
  }
}

}  // namespace engine
