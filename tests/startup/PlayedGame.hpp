// The whole game with its scenes, played offscreen and from an empty save.
#pragma once

#include "engine/app/App.hpp"
#include "engine/app/AppEvents.hpp"
#include "engine/app/Rest.hpp"
#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/base/Random.hpp"
#include "engine/network/Http.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/services/Services.hpp"
#include "game/core/Lessons.hpp"
#include "game/hud/QuietMomentQueue.hpp"
#include "tests/TempFolder.hpp"

class PlayedGame {
 public:
  PlayedGame() {
    engine::Window::Open({.Offscreen = true});
    engine::files::SetSaved(_saved.Get());
    engine::clock::Detach(engine::clock::kUnixEpoch + 1'700'000'000 * engine::clock::kTicksPerSecond);
    engine::Chance().Seed(1);
    engine::Container& run = engine::Scenes::RunServices();
    run.Bind<engine::Http>();
    run.Bind<engine::AppPaused>();
    run.Bind<engine::AppFocused>();
    run.Bind<engine::AppResting>();
    run.Bind<engine::KeyboardChanged>();
    engine::BindServices(run);
    game::core::Lessons::TutorialDone = true;  // tests of lessons set it to false
    game::ui::PriorityWindow::Current = game::ui::PriorityWindow::WindowNames::StartOffer;  // no gift opens
  }
  ~PlayedGame() {
    engine::Scenes::Close();
    engine::LastingValue::ResetAll();
    engine::clock::Reset();
    engine::files::SetSaved({});
  }

  static engine::Container& Enter(const std::string& name) {
    engine::Scenes::Load(name);
    engine::Scenes::ChangeIfAsked();
    return engine::Scenes::Services();
  }
  template <class T>
  static T& Get() {
    return engine::Scenes::Services().Get<T>();
  }
  /// Runs frames. Answers from the game's own server arrive in the frame in which they were asked for.
  static void Play(double seconds) {
    auto& http = engine::Scenes::RunServices().Get<engine::Http>();
    for (int frame = 0; frame < seconds * 50; ++frame) {
      while (http.IsBusy()) http.Poll(0.01);
      engine::RunFrame(0.02);
    }
  }
  /// Lets time pass in which the player does nothing, so that windows can open unasked.
  static void Calm(double seconds = 40) {
    constexpr double kLongFrame = 0.25;
    for (double passed = 0; passed < seconds; passed += kLongFrame) {
      Play(0.02);
      engine::clock::Advance(kLongFrame);
      Get<game::hud::QuietMomentQueue>().Tick();
    }
    Play(0.5);
  }

 private:
  const TempFolder _saved;
};
