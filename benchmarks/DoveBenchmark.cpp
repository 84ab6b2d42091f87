// A grown dove of some four hundred pieces: how long it loads, and what its rules cost.
#include <benchmark/benchmark.h>

#include "engine/graphics/Camera.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/NewBuildPreview.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game::construction;

struct GrownDove : PlayedGame {
  GrownDove() {
    Enter("Game");
    const auto build = [](const char* uid, float x, float y, float z, float angle = 0) {
      Get<INewBuild>().Build({.Uid = uid, .Position = {x, y, z}, .Angle = {0, angle, 0}});
    };
    for (int x = 0; x < 10; ++x)
      for (int z = 0; z < 10; ++z) {
        const float atX = 1.5f * static_cast<float>(x), atZ = -1.5f * static_cast<float>(z + 1);
        build("WoodenFoundation", atX, 0, atZ);
        if (z % 3 == 0) build("WoodenWall", atX, 0, atZ + 0.65f, 90);
        if (x % 3 == 0) build("WoodenWindow", atX - 0.65f, 0, atZ);
        if (x < 8) build("WoodenFoundation", atX, 2, atZ);
        if (x < 8) build("WoodenFence", atX, 2, atZ + 0.65f, 90);
        if (z % 2 == 0) build("FlowerPot", atX, 0, atZ);
      }
    engine::World::EndFrame();
  }
};

void LoadADove(benchmark::State& state) {
  GrownDove dove;
  for (auto _ : state) dove.Enter("Game");
  state.counters["pieces"] = static_cast<double>(GrownDove::Get<INewBuild>().GetAllBuildings().size());
}
BENCHMARK(LoadADove)->Unit(benchmark::kMillisecond);

void AskWhatMayGo(benchmark::State& state) {
  GrownDove dove;
  auto& helper = GrownDove::Get<NewBuildProxyHelper>();
  for (auto _ : state)
    for (const NewBuildFullValue& each : helper.GetAll())
      benchmark::DoNotOptimize(helper.IsCanDestroy(each.Value->InstanceId));
}
BENCHMARK(AskWhatMayGo)->Unit(benchmark::kMillisecond);

void PreviewAWall(benchmark::State& state) {
  GrownDove dove;
  GrownDove::Get<NewBuildProxyBuilder>().PreviewShow("WoodenWall", false);
  engine::Camera::Main()->Owner().SetAngles({40, 0, 0});
  for (auto _ : state) GrownDove::Get<INewBuildPreview>().Tick();
}
BENCHMARK(PreviewAWall)->Unit(benchmark::kMicrosecond);

}  // namespace
