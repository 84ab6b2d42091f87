// How long it takes to put everything from a full box into the inventory, which must not hold up the frames.
#include <benchmark/benchmark.h>

#include "game/core/ItemSignals.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

/// Fires one request of 100 entries. All its listeners in the game scene count.
void AddItems(benchmark::State& state) {
  PlayedGame game;
  PlayedGame::Enter("Game");
  auto& backpacks = PlayedGame::Get<items::PlayerBackpacksManager>();
  while (!backpacks.IsAlreadyExtendMaxSize()) backpacks.CreateExtend();
  for (int level = 0; level < 2; ++level) PlayedGame::Get<items::AddInventory>().AddInventoryLevel();
  items::AddItemData request;
  for (int entry = 0; entry < 10; ++entry)
    for (const char* uid :
         {"Log", "Plank", "Nails", "Rope", "Cloth", "Stone", "Trash", "PalmLeaf", "Resin", "Reed"})
      request.Items.Items.push_back({uid, 2});
  auto& add = PlayedGame::Get<core::AddItemGroup>();
  for (auto _ : state) {
    add.Fire(request);
    state.PauseTiming();
    if (backpacks.GetLargeBackpack()->Count("Log") < 20) state.SkipWithError("nothing was added");
    backpacks.GetLargeBackpack()->ClearAll();
    state.ResumeTiming();
  }
}
BENCHMARK(AddItems)->Unit(benchmark::kMicrosecond);

}  // namespace
