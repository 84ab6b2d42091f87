// Frames with up to twenty enemies on an island with rocks.
#include <benchmark/benchmark.h>

#include "engine/physics/Collider.hpp"
#include "engine/scene/Layers.hpp"
#include "game/enemies/BuildAStarNavMesh.hpp"
#include "game/enemies/EnemySpawingManagerForIsland.hpp"
#include "game/player/Movement.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

struct Wilds : PlayedGame {
  static constexpr glm::vec3 kMiddle{0, 0, -150};

  Wilds(int enemies, const glm::vec3& player) {
    Enter("Game");
    Build({0, -0.5f, 0}, {80, 1, 80});
    Build({0, 2, 0}, {2, 4, 2});
    for (int rock = 0; rock < 60; ++rock)
      Build({rock % 8 * 9 - 32 + rock / 8 % 2 * 4, 1, rock / 8 * 9 - 32}, {2, 3, 2.5f});
    Get<player::Movement>().SetPosition(kMiddle + player);
    Get<enemies::IBuildNavMesh>().EnableNavMesh(kMiddle, {80, 10, 80});
    Play(1);
    constexpr const char* kKinds[]{"Wolf1", "Boar", "Spider", "Bear", "Crocodile1"};
    for (int each = 0; each < enemies; ++each)
      Get<enemies::EnemySpawingManagerForIsland>().Spawn(
          {kKinds[each % 5]}, kMiddle + glm::vec3(each % 5 * 9 - 15, 0, each / 5 * 9 - 8));
    for (enemies::IEnemyManager* const enemy : Get<enemies::EnemyFabric>().GetManagers())
      if (player.z == 0) enemy->DoDamage(0.1f);  // a wounded enemy hunts the player from any distance
    Play(1);
  }
  static void Build(const glm::vec3& middle, const glm::vec3& size) {
    engine::Object& object = engine::Object::Make("Rock");
    object.SetLayer(engine::LayerNumber("Island"));
    object.SetPosition(kMiddle + middle);
    object.Add<engine::BoxCollider>().SetSize(size);
  }
};

void Frames(benchmark::State& state, const Wilds&) {
  double slowest = 0;
  for (auto _ : state) {
    const double start = engine::clock::Measured();
    engine::RunFrame(0.016);
    slowest = std::max(slowest, engine::clock::Measured() - start);
  }
  state.counters["slowest, ms"] = slowest * 1000;
}

/// All enemies hunt the player, who has climbed a rock.
void FrameOfHunt(benchmark::State& state) {
  Frames(state, Wilds(static_cast<int>(state.range(0)), {0, 4.9f, 0}));
}
BENCHMARK(FrameOfHunt)->Arg(0)->Arg(20)->Unit(benchmark::kMicrosecond)->Iterations(10000);

/// All enemies stroll about while the player is at home.
void FrameFarAway(benchmark::State& state) {
  Frames(state, Wilds(static_cast<int>(state.range(0)), {0, 0.9f, 150}));
}
BENCHMARK(FrameFarAway)->Arg(0)->Arg(20)->Unit(benchmark::kMicrosecond)->Iterations(10000);

}  // namespace
