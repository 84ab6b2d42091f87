// How long a player looks at nothing: from the start of the program to the main menu, without the time that
// the title takes on purpose, and from the press on "play" to the sea.
#include <benchmark/benchmark.h>

#include "engine/graphics/Renderer.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/scene/Asset.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

void Look() {
  engine::RunFrame(0.02);
  engine::Renderer::DrawFrame(engine::Canvas::DrawAll);
  engine::Renderer::Screenshot();  // waits until the frame is drawn
}

void FromTheStartToTheMenu(benchmark::State& state) {
  for (auto _ : state) {
    engine::ForgetAssets();
    const PlayedGame game;
    for (const char* scene : {"Splash", "Map"}) {
      PlayedGame::Enter(scene);
      Look();
    }
  }
}
BENCHMARK(FromTheStartToTheMenu)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

void FromTheMenuToTheSea(benchmark::State& state) {
  const PlayedGame game;
  for (auto _ : state) {
    state.PauseTiming();
    PlayedGame::Enter("Map");
    Look();
    state.ResumeTiming();
    PlayedGame::Enter("Game");
    Look();
  }
}
BENCHMARK(FromTheMenuToTheSea)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

}  // namespace
