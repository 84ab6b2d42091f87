// How long the crafting window takes to open, and each frame while its longest list scrolls.
#include <benchmark/benchmark.h>

#include "game/stations/UICraftRecipesStudiedPanel.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

void Open() {
  PlayedGame::Get<ui::WindowsController>()
      .Window<windows::CraftingStudiedManager, windows::CraftOpenValue>()
      .Fire({.TabSwitch = "Decorative"});
  engine::Canvas::LayOutAll();
}

void OpenCraftingFirst(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    {
      PlayedGame game;
      PlayedGame::Enter("Game");
      PlayedGame::Play(0.5);
      state.ResumeTiming();
      Open();
      state.PauseTiming();
    }
    state.ResumeTiming();
  }
}
BENCHMARK(OpenCraftingFirst)->Unit(benchmark::kMillisecond)->Iterations(5);

void OpenCraftingAgain(benchmark::State& state) {
  PlayedGame game;
  PlayedGame::Enter("Game");
  for (auto _ : state) {
    Open();
    state.PauseTiming();
    PlayedGame::Get<core::OnBackFull>().Fire();
    PlayedGame::Play(0.1);
    state.ResumeTiming();
  }
}
BENCHMARK(OpenCraftingAgain)->Unit(benchmark::kMillisecond);

/// Frames of the whole game, but without drawing.
void ScrollRecipes(benchmark::State& state) {
  PlayedGame game;
  PlayedGame::Enter("Game");
  PlayedGame::Play(0.5);
  Open();
  engine::Object& list = *PlayedGame::Get<stations::UICraftRecipesStudiedPanel>().Owner().Child("List");
  auto& area = *list.Find<engine::ScrollArea>();
  if (!list.IsActive()) state.SkipWithError("the window is closed");
  int frame = 0;
  for (auto _ : state) {
    area.SetPosition({0, 1 - static_cast<float>(++frame % 100) / 100});
    engine::RunFrame(0.016);
  }
}
BENCHMARK(ScrollRecipes)->Unit(benchmark::kMillisecond);

}  // namespace
