// The game scene with 25 things afloat: everything but the picture.
#include <benchmark/benchmark.h>

#include <algorithm>

#include "game/player/PickableSpawner.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

void FrameWithDebris(benchmark::State& state) {
  const PlayedGame game;
  game.Enter("Game");
  game.Play(1);
  auto& spawner = game.Get<player::PickableSpawner>();
  const auto& kinds = game.Get<items::ItemGenerator>();
  for (int piece = 0; piece < 25; ++piece) spawner.InstantiateItem(*kinds.Get(), true);

  std::vector<double> frames;
  for (auto _ : state) {
    const double start = engine::clock::Measured();
    engine::RunFrame(1 / 60.);
    frames.push_back((engine::clock::Measured() - start) * 1000);
  }
  std::sort(frames.begin(), frames.end());
  state.counters["median_ms"] = frames[frames.size() / 2];
  state.counters["slowest_ms"] = frames.back();
}
BENCHMARK(FrameWithDebris)->Iterations(10'000)->Unit(benchmark::kMillisecond);

}  // namespace
