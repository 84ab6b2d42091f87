// The play screen, with doves of all sizes before the player. A picture waits for the one before it, as on a
// screen.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/interface/Rect.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game::construction;

/// Houses of two storeys, ten floors wide: each floor with a wall, a floor above and something to stand on
/// it.
void BuildPieces(int pieces) {
  auto& dove = PlayedGame::Get<INewBuild>();
  const auto build = [&](const char* uid, float x, float y, float z, float angle = 0) {
    if (pieces-- > 0) dove.Build({.Uid = uid, .Position = {x, y, z}, .Angle = {0, angle, 0}});
  };
  for (int floor = 0, floors = (pieces + 3) / 4; floor < floors; ++floor) {
    const float x = 1.5f * static_cast<float>(floor % 10 - 4), z = 1.5f * static_cast<float>(floor / 10 + 4);
    build("WoodenFoundation", x, 0, z);
    if (floor % 2)
      build("WoodenWall", x + 0.65f, 0, z);
    else
      build("WoodenWindow", x, 0, z - 0.65f, 90);
    build("WoodenFoundation", x, 2, z);
    build(floor % 3 ? "FlowerPot" : "BigChest", x, 0, z);
  }
}

void Look() {
  engine::RunFrame(1 / 60.);
  engine::Renderer::DrawFrame(engine::Canvas::DrawAll);
  engine::Window::Show();
}

void Measure(benchmark::State& state) {
  std::vector<double> pictures, busy;
  for (auto _ : state) {
    const double start = engine::clock::Measured();
    const std::clock_t work = std::clock();
    Look();
    busy.push_back((std::clock() - work) * 1000. / CLOCKS_PER_SEC);
    pictures.push_back((engine::clock::Measured() - start) * 1000);
  }
  for (auto* times : {&pictures, &busy}) std::sort(times->begin(), times->end());
  state.counters["median_ms"] = pictures[pictures.size() / 2];
  state.counters["busy_ms"] = busy[busy.size() / 2];  // of all processors, whatever else they do
  state.counters["slowest_ms"] = pictures.back();
  state.counters["triangles"] = engine::Renderer::DrawnTriangles();
}

void DrawADove(benchmark::State& state) {
  const PlayedGame game;
  engine::Window::SetSize({1080, 720});
  PlayedGame::Enter("Game");
  BuildPieces(static_cast<int>(state.range(0)));
  for (int frame = 0; frame < 60; ++frame) Look();
  Measure(state);
}
BENCHMARK(DrawADove)->Arg(0)->Arg(100)->Arg(300)->Arg(600)->Iterations(100)->Unit(benchmark::kMillisecond);

}  // namespace
