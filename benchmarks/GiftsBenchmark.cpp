// What the button for gifts costs in each frame, while it counts down and looks for a quiet moment to open
// one.
#include <benchmark/benchmark.h>

#include "game/progression/RewardsAfterTutorialStarter.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

void GiftsThatWait(benchmark::State& state) {
  PlayedGame game;
  PlayedGame::Enter("Game");
  PlayedGame::Play(1);
  auto& gifts = PlayedGame::Get<progression::RewardsAfterTutorialStarter>();
  engine::Object& button = PlayedGame::Get<progression::UnfoldButtonForRewardsPanel>().Owner();
  constexpr int kFrames = 60;
  for (auto _ : state)
    for (int frame = 0; frame < kFrames; ++frame) {
      engine::clock::Advance(1. / kFrames);
      gifts.Step();
      engine::Canvas::LayOutNow(button);
    }
  state.counters["ms a frame"] =
      benchmark::Counter(static_cast<double>(state.iterations()) * kFrames / 1000,
                         benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(GiftsThatWait)->Unit(benchmark::kMillisecond)->Iterations(300);  // ends before the first gift comes

}  // namespace
