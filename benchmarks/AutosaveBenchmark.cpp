// How long an autosave takes. It comes once a minute, in the middle of play.
#include <benchmark/benchmark.h>

#include "engine/scene/World.hpp"
#include "game/core/DataService.hpp"
#include "game/save/PlayerJson.hpp"
#include "tests/save/Device.hpp"

namespace {

using namespace game::save;

/// Changes 100 of 3,000 keys that hold 1 MB, and saves them here and in the cloud.
void Autosave(benchmark::State& state) {
  const server::LocalServer server;
  Device device("desk", server);
  auto& data = device.Get<game::core::IDataService>();
  std::vector<std::string> keys;
  for (int number = 0; number < 3000; ++number) keys.push_back("player.inventory." + std::to_string(number));
  for (const std::string& key : keys) data.SetString(key, std::string(330, '-'));
  PlayerJson player;
  player.Containers = {{"Backpack", std::vector<game::core::CellData>(200, {"Log", 10, 0, false})}};
  data.SetObject(PlayerJson::KEY, player);

  std::int64_t round = 0;
  for (auto _ : state) {
    const std::string value = std::string(320, 'x') + std::to_string(1'000'000'000 + ++round);
    for (int number = 0; number < 100; ++number) data.SetString(keys[number], value);
    data.Save(true);
    state.PauseTiming();
    device.Wait();
    state.ResumeTiming();
  }
  engine::World::Clear(true);
}
BENCHMARK(Autosave)->Unit(benchmark::kMillisecond)->UseRealTime();

/// Writes as many new keys as a new life.
void ThreeThousandNewKeys(benchmark::State& state) {
  const server::LocalServer server;
  Device device("desk", server);
  auto& data = device.Get<game::core::IDataService>();
  for (auto _ : state) {
    for (int number = 0; number < 3000; ++number)
      data.SetInt("player.inventory." + std::to_string(number), 1);
    state.PauseTiming();
    data.Clear();
    state.ResumeTiming();
  }
  engine::World::Clear(true);
}
BENCHMARK(ThreeThousandNewKeys)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
