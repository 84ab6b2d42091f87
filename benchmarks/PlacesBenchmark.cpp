// How long the screen stays dark when the player goes somewhere else, and how even the frames are afterwards.
#include <benchmark/benchmark.h>

#include <algorithm>

#include "engine/app/Memory.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/construction/StrangersDoves.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/enemies/EnemySpawingManagerForIsland.hpp"
#include "game/hud/Marker.hpp"
#include "game/map/MapComplexManager.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/map/RemoteDoveBuilder.hpp"
#include "game/player/MovementController.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/world/Showers.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

/// Plays and draws one frame, and returns its milliseconds. As on a screen, each frame waits until the one
/// before it is drawn.
double Look() {
  const double start = engine::clock::Measured();
  engine::RunFrame(1 / 60.);
  engine::Renderer::DrawFrame(engine::Canvas::DrawAll);
  engine::Window::SwapBuffers();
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

/// The argument is the number of the island.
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

/// The largest dove that a stranger has.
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

/// A dove of three hundred pieces with forty stations, in the rain, while a shark attacks.
void EverythingAtOnce(benchmark::State& state) {
  auto& settings = engine::Asset<core::ExtraSettings>("ExtraSettings");
  const core::ExtraSettings usual = settings;
  settings.MinDelayNextSharkAttack = settings.MaxDelayNextSharkAttack = 2;
  const Play play;
  const auto build = [](const std::string& uid, int place, float turn = 0) {
    const float x = 1.5f * static_cast<float>(place % 16), z = -1.5f * static_cast<float>(place / 16 + 1);
    Play::Get<construction::INewBuild>().Build({.Uid = uid, .Position = {x, 0, z}, .Angle = {0, turn, 0}});
  };
  const auto& types = Play::Get<stations::Stations>().List;
  for (auto _ : state) {
    for (int place = 0; place < 208; ++place) build("WoodenFoundation", place);
    for (int place = 0; place < 40; ++place) build(types[place % (types.size() - 2)].Uid, 17 + place * 2);
    for (int place = 0; place < 208; place += 4) build(place % 8 ? "FlowerPot" : "WoodenWindow", place);
    for (int mark = 0; mark < 10; ++mark)
      Play::Get<hud::ListenMarker>().Fire(std::make_shared<hud::Marker>(
          hud::Marker{.Uid = std::to_string(mark), .Icon = "crab", .Position = {3 * mark, 2, -30}}));
    engine::World::Find<world::Showers>()->RainNow();
    Play::Get<player::MovementController>().SetPositionAndLookAt({-1, 1.5f, 0}, {12, 0, -12}, 0.1f);
    for (int picture = 0; picture < 300; ++picture) Look();
  }
  CountPictures(state, 900);
  state.counters["pieces"] =
      static_cast<double>(Play::Get<construction::INewBuild>().GetAllBuildings().size());
  state.counters["sharks"] = Play::Get<enemies::EnemyFabric>().GetEnemy("Shark") != nullptr;
  settings = usual;
}
BENCHMARK(EverythingAtOnce)->Iterations(1)->Unit(benchmark::kMillisecond);

/// Twenty enemies stand before the player who comes ashore.
void GoAshoreAmongTwenty(benchmark::State& state) {
  const Play play;
  for (auto _ : state) {
    bool isThere = false;
    Play::Get<map::StartPlace>().Fire({core::MapPointType::Island, 26}, [&] { isThere = true; });
    LookUntil(isThere);
    const engine::Object& eyes = engine::Camera::Main()->Owner();
    constexpr const char* kKinds[]{"Wolf1", "Boar", "Spider", "Bear", "Crocodile1"};
    for (int each = 0; each < 20; ++each) {
      const glm::vec3 way = engine::FromAngles({0, each * 4 - 40, 0}) * glm::vec3(0, 0, 1);
      const glm::vec3 place = eyes.Position() + way * (15.f + static_cast<float>(each % 4) * 4);
      const auto ground = engine::physics::Raycast({place + glm::vec3(0, 20, 0), {0, -1, 0}}, 60, {"Island"});
      Play::Get<enemies::EnemySpawingManagerForIsland>().Spawn({kKinds[each % 5]},
                                                               ground ? ground->point : place);
    }
    for (int picture = 0; picture < 60; ++picture) Look();
  }
  CountPictures(state);
}
BENCHMARK(GoAshoreAmongTwenty)->Iterations(1)->Unit(benchmark::kMillisecond);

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
