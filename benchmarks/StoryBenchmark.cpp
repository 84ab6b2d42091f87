// The story while it waits: what its executors cost in each frame, with a hundred statistics a second.
#include <benchmark/benchmark.h>

#include "game/core/Statistics.hpp"
#include "game/story/DiaryExecutor.hpp"
#include "game/story/FindMarkers.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

/// None of them is on, or all.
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

}  // namespace
