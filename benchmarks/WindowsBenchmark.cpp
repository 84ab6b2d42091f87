// How long it takes to open the settings again, a window with many controls.
#include <benchmark/benchmark.h>

#include "engine/app/Window.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"
#include "game/core/LevelManager.hpp"
#include "game/startup/PauseWindow.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/Install.hpp"

namespace {

using namespace engine;

void OpenAWindowAgain(benchmark::State& state) {
  Window::Open({.Offscreen = true});
  Window::SetSize({1280, 720});
  Object& root = Copy(TemplateFromText(R"({"Canvas": {}, "UIHudInterface": {}})"));
  Container services;
  game::ui::InstallUi(services);
  services.Bind<game::core::UnloadLevel>();
  auto& view = *game::ui::MakeView(services, *FindTemplate("Windows/Pause"), game::ui::WindowType::Interface)
                    .Find<game::startup::UIPauseView>();
  const auto frame = [] {
    World::FrameCallbacks();
    World::LateFrameCallbacks();
    Canvas::LayOutAll();
    World::EndFrame();
  };
  for (auto _ : state) {
    view.Show(nullptr);
    frame();
    state.PauseTiming();
    view.Owner().SetActive(false);
    frame();
    state.ResumeTiming();
  }
  root.DestroyNow();
}
BENCHMARK(OpenAWindowAgain)->Unit(benchmark::kMillisecond);

}  // namespace
