// How long the dark picture stands before a player is somewhere else, and how even the pictures are after it.
#include <benchmark/benchmark.h>

#include <algorithm>

#include "engine/app/Memory.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/interface/Rect.hpp"
#include "game/construction/StrangersDoves.hpp"
#include "game/map/MapComplexManager.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/map/RemoteDoveBuilder.hpp"
#include "game/ui/WindowsController.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

/// In milliseconds, as on a screen: a picture waits for the one before it.
double Look() {
  const double start = engine::clock::Measured();
  engine::RunFrame(1 / 60.);
  engine::Renderer::DrawFrame(engine::Canvas::DrawAll);
  engine::Window::Show();
  return (engine::clock::Measured() - start) * 1000;
}

double LookUntil(const bool& done) {
  double slowest = 0;
  while (!done) slowest = std::max(slowest, Look());
  return slowest;
}

void CountPictures(benchmark::State& state, int count = 240) {
  std::vector<double> pictures;
  while (count--) pictures.push_back(Look());
  std::ranges::sort(pictures);
  state.counters["median_ms"] = pictures[pictures.size() / 2];
  state.counters["slowest_ms"] = pictures.back();
  state.counters["megabytes"] = engine::HeldMegabytes();
}

struct Play : PlayedGame {
  Play() {
    engine::Window::SetSize({1080, 720});
    Enter("Map");
    Look();
    Enter("Game");
    for (int frame = 0; frame < 60; ++frame) Look();
  }
};

/// The islands by their numbers.
void GoAshore(benchmark::State& state) {
  const Play play;
  for (auto _ : state) {
    bool isThere = false;
    Play::Get<map::StartPlace>().Fire({core::MapPointType::Island, static_cast<int>(state.range(0))},
                                      [&] { isThere = true; });
    state.counters["landing_ms"] = LookUntil(isThere);
    double slowest = 0;
    for (int picture = 0; picture < 24; ++picture) slowest = std::max(slowest, Look());
    state.counters["in_the_dark_ms"] = slowest;
  }
  CountPictures(state);
}
BENCHMARK(GoAshore)->DenseRange(1, 26)->Iterations(1)->Unit(benchmark::kMillisecond);

/// The largest of their doves.
void BuildAStrangersDove(benchmark::State& state) {
  const Play play;
  auto& builder = Play::Get<map::RemoteDoveBuilder>();
  for (auto _ : state) {
    builder.Create(construction::GetStrangersDove(5, 2), {20, 0, 20});
    builder.CreateNavMesh();
  }
  CountPictures(state);
}
BENCHMARK(BuildAStrangersDove)->Iterations(1)->Unit(benchmark::kMillisecond);

void OpenTheMap(benchmark::State& state) {
  const Play play;
  auto& windows = Play::Get<ui::WindowsController>();
  for (auto _ : state)
    for (const char* const time : {"first_ms", "again_ms"}) {
      const double start = engine::clock::Measured();
      windows.Window<map::MapComplexManager>().Fire();
      state.counters[time] = (engine::clock::Measured() - start) * 1000;
      Look();
      windows.CloseAllWindows();
      for (int frame = 0; frame < 60; ++frame) Look();
    }
}
BENCHMARK(OpenTheMap)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
