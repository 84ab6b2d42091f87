// Frames of the game scene, without drawing, with 25 or 400 things afloat.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "engine/scene/Asset.hpp"
#include "game/player/FloatingItemsManager.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

void FrameWithDebris(benchmark::State& state) {
  const PlayedGame game;
  engine::Asset<player::FloatingItemsManager::Settings>("FloatingItemsManager").Speed.z = 0.01f;  // no drift
  game.Enter("Game");
  game.Play(1);
  auto& spawner = game.Get<player::PickableSpawner>();
  const auto& kinds = game.Get<items::ItemGenerator>();
  for (int piece = 0; piece < state.range(0); ++piece)
    if (engine::Object* const made = spawner.InstantiateItem(*kinds.Get(), true))
      made->SetPosition({piece % 20 * 4 - 40, made->Position().y, piece / 20 * 4 + 10});

  // On a busy machine other programs slow single frames down. The processor time leaves them out.
  std::vector<double> frames;
  double busiest = 0;
  for (auto _ : state) {
    const double start = engine::clock::Measured();
    const std::clock_t busy = std::clock();
    engine::RunFrame(1 / 60.);
    busiest = std::max(busiest, (std::clock() - busy) * 1000. / CLOCKS_PER_SEC);
    frames.push_back((engine::clock::Measured() - start) * 1000);
  }
  std::sort(frames.begin(), frames.end());
  state.counters["median_ms"] = frames[frames.size() / 2];
  state.counters["slowest_ms"] = frames.back();
  state.counters["busiest_ms"] = busiest;
}
BENCHMARK(FrameWithDebris)->Arg(25)->Arg(400)->Iterations(1000)->Unit(benchmark::kMillisecond);

}  // namespace
