// What the story's executors cost in each frame while they wait, with a hundred statistics a second. And what
// a frame costs during the story's films, compared with the island without them.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "engine/graphics/Renderer.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/scene/World.hpp"
#include "game/core/Statistics.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/story/Cutscene.hpp"
#include "game/story/DiaryExecutor.hpp"
#include "game/story/FindMarkers.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

/// With 0 none of the executors is on, with 1 all are.
void WaitingExecutors(benchmark::State& state) {
  PlayedGame game;
  PlayedGame::Enter("Game");
  PlayedGame::Play(5);
  const auto executors = PlayedGame::Get<engine::Container>().GetAll<story::IDiaryExecutor>();
  if (state.range(0))
    for (const story::IDiaryExecutor* const executor : executors)
      PlayedGame::Get<story::DiaryExecutorSignal>().Fire(executor->Type(), true);
  PlayedGame::Play(1);
  auto& switchboard = PlayedGame::Get<story::DiaryExecutor>();
  auto& marks = PlayedGame::Get<story::GetterForFindMarkers>();
  auto& happened = PlayedGame::Get<core::StatisticsHappened>();
  constexpr int kFrames = 60, kStatistics = 100;
  for (auto _ : state)
    for (int frame = 0, told = 0; frame < kFrames; ++frame) {
      for (; told < kStatistics * (frame + 1) / kFrames; ++told) happened.Fire("player.walkDistance", told);
      switchboard.Tick();
      marks.Tick();
    }
  state.counters["ms a frame"] =
      benchmark::Counter(static_cast<double>(state.iterations()) * kFrames / 1000,
                         benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
  state.counters["on"] = static_cast<double>(switchboard.Enabled().size());
}
BENCHMARK(WaitingExecutors)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

double Look() {
  const std::clock_t start = std::clock();
  engine::RunFrame(0.1);  // so a film takes a hundred frames, on a slow machine, too
  engine::Renderer::DrawFrame(engine::Canvas::DrawAll);
  engine::Window::SwapBuffers();
  return static_cast<double>(std::clock() - start) * 1000 / CLOCKS_PER_SEC;
}

/// The median milliseconds of all frames until `isOver` answers true.
template <class IsOver>
double Watch(IsOver isOver) {
  std::vector<double> pictures;
  while (!isOver(pictures.size())) pictures.push_back(Look());
  std::ranges::sort(pictures);
  return pictures[pictures.size() / 2];
}

/// Shows a film on its island: the countdown and its blast, or the stolen plane.
void Films(benchmark::State& state, int island, story::TypeDiaryExecutors film) {
  PlayedGame game;
  engine::Window::SetSize({1080, 720});
  PlayedGame::Enter("Game");
  PlayedGame::Play(1);
  bool isThere = false;
  PlayedGame::Get<map::StartPlace>().Fire({core::MapPointType::Island, island}, [&] { isThere = true; });
  while (!isThere) Look();
  PlayedGame::Play(3);
  const auto isFilmed = [] { return engine::World::Find<story::SkipWindow>() != nullptr; };
  double alone = 0, filmed = 0;
  for (auto _ : state) {
    alone = Watch([](size_t picture) { return picture == 100; });
    PlayedGame::Get<story::DiaryExecutorSignal>().Fire(film, true);
    for (int frame = 0; frame < 100 && !isFilmed(); ++frame) Look();
    if (!isFilmed()) return state.SkipWithError("no film");
    filmed = Watch([&](size_t) { return !isFilmed(); });
  }
  state.counters["island_ms"] = alone;
  state.counters["film_ms"] = filmed;
  state.counters["pictures"] = alone / filmed;  // frames a second in the film, as a part of those without it
}
BENCHMARK_CAPTURE(Films, Countdown, 13, story::TypeDiaryExecutors::ContainerExplosion)
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Films, StolenPlane, 8, story::TypeDiaryExecutors::ShowPlaneVideo)
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

}  // namespace
