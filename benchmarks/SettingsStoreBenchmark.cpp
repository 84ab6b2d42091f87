// How long a commit takes. Every stroke of an axe may end in a commit, which mustn't hold up the frame.
#include <benchmark/benchmark.h>

#include "engine/storage/SettingsStore.hpp"
#include "tests/TempFolder.hpp"

namespace {

/// Commits so many changed keys of a store that holds 1,000, about as many as a long game.
void CommitChangedKeys(benchmark::State& state) {
  const TempFolder folder;
  engine::SettingsStore store(folder / "settings.db");
  std::vector<std::string> keys;
  for (int number = 0; number < 1000; ++number) keys.push_back("player.inventory." + std::to_string(number));
  for (const std::string& key : keys) store.SetText(key, std::string(200, '-'));
  store.Commit();

  std::int64_t round = 0;
  for (auto _ : state) {
    const std::string value = std::string(190, 'x') + std::to_string(1'000'000'000 + ++round);
    for (int number = 0; number < state.range(0); ++number) store.SetText(keys[number], value);
    store.Commit();
  }
}
BENCHMARK(CommitChangedKeys)->Arg(1)->Arg(1000)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
