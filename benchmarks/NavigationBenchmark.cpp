#include <benchmark/benchmark.h>

#include "engine/navigation/NavMesh.hpp"
#include "engine/scene/World.hpp"

namespace {

using namespace engine;

/// An island of 60 m with 300 things on it.
struct Island {
  Island() {
    MakeBox({0, -1, 0}, {60, 2, 60});
    for (int index = 0; index < 300; ++index)
      MakeBox({index % 20 * 3 - 28.5f, 0.5, index / 20 * 4 - 28.5f}, {1.3, 2, 0.8});
  }
  ~Island() { World::Clear(true); }
  static void MakeBox(const glm::vec3& at, const glm::vec3& size) {
    Object& object = Object::Make("Box");
    object.SetPosition(at);
    object.SetAngles({0, at.x * 10, 0});
    object.Add<BoxCollider>().SetSize(size);
  }
  static constexpr Box kPlace{{0, 2, 0}, {30, 4, 30}};
};

void BuildNavMesh(benchmark::State& state) {
  Island island;
  for (auto _ : state) NavMesh::Build(Island::kPlace);
}
BENCHMARK(BuildNavMesh)->Unit(benchmark::kMillisecond);

void FindPath(benchmark::State& state) {
  Island island;
  const auto mesh = NavMesh::Build(Island::kPlace);
  for (auto _ : state) benchmark::DoNotOptimize(mesh->FindPath({-25, 0, -25}, {25, 0, 20}));
}
BENCHMARK(FindPath)->Unit(benchmark::kMicrosecond);

}  // namespace
