// Draws the play screen, with doves of all sizes before the player. Each frame waits until the one before it
// is drawn, as on a screen.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/scene/Template.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game::construction;

/// Builds houses of two storeys, ten floors wide. Each floor has a wall, a floor above, and something that
/// stands on it.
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
  engine::Window::SwapBuffers();
}

/// Measures frames. `change` runs before each frame, and gets the frame's index.
template <class Change>
void Measure(benchmark::State& state, Change change) {
  std::vector<double> pictures, busy;
  for (auto _ : state) {
    const double start = engine::clock::Measured();
    const std::clock_t work = std::clock();
    change(static_cast<int>(pictures.size()));
    Look();
    busy.push_back((std::clock() - work) * 1000. / CLOCKS_PER_SEC);
    pictures.push_back((engine::clock::Measured() - start) * 1000);
  }
  for (auto* times : {&pictures, &busy}) std::sort(times->begin(), times->end());
  state.counters["median_ms"] = pictures[pictures.size() / 2];
  state.counters["busy_ms"] = busy[busy.size() / 2];  // processor time of the game alone, on all cores
  state.counters["slowest_ms"] = pictures.back();
  state.counters["triangles"] = engine::Renderer::DrawnTriangles();
}

struct Play : PlayedGame {
  explicit Play(int pieces) {
    engine::Window::SetSize({1080, 720});
    Enter("Map");  // a player comes from the menu, where the driver gets ready for most drawing
    Look();
    Enter("Game");
    BuildPieces(pieces);
    for (int frame = 0; frame < 60; ++frame) Look();
  }
};

void DrawADove(benchmark::State& state) {
  const Play play(static_cast<int>(state.range(0)));
  Measure(state, [](int) {});
}
BENCHMARK(DrawADove)->Arg(0)->Arg(100)->Arg(300)->Arg(600)->Iterations(100)->Unit(benchmark::kMillisecond);

/// In every tenth frame a piece is built on a dove of 600, or taken away.
void DrawWhileBuilding(benchmark::State& state) {
  const Play play(600);
  auto& dove = Play::Get<INewBuild>();
  const auto idOf = [](const NewBuildFullValue& piece) { return piece.Value->InstanceId; };
  Measure(state, [&](int picture) {
    if (picture % 20 == 0)
      dove.Build({.Uid = "FlowerPot", .Position = {0.5f, 0, 6.5f}});
    else if (picture % 20 == 10)
      dove.Destroy(std::ranges::max(dove.GetAllBuildings(), {}, idOf).Value->InstanceId);
  });
}
BENCHMARK(DrawWhileBuilding)->Iterations(100)->Unit(benchmark::kMillisecond);

/// Castaways on the sea, who turn and bow in each frame. The argument is their number.
void DrawFigures(benchmark::State& state) {
  const Play play(0);
  std::vector<engine::Object*> figures;
  for (int index = 0; index < state.range(0); ++index) {
    figures.push_back(&engine::Copy(*engine::FindTemplate("Startup/Castaway")));
    figures.back()->SetPosition({index % 10 * 1.2f - 5, 0, index / 10 * 1.5f + 6});
  }
  Measure(state, [&](int picture) {
    for (engine::Object* figure : figures)
      figure->SetAngles({10 * std::sin(picture * 0.1f), picture * 2.f, 0});
  });
}
BENCHMARK(DrawFigures)->Arg(0)->Arg(50)->Iterations(100)->Unit(benchmark::kMillisecond);

}  // namespace
