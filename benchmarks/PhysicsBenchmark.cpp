// A busy scene: a dove of 300 pieces that all move in each frame, 50 free bodies on them, 150 things around.
#include <benchmark/benchmark.h>

#include "engine/base/Clock.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/physics/RigidBody.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace {

using namespace engine;

class Ears : public Component {
  void OnTriggerStay(Collider&) override {}
  void OnContactBegin(const Contact&) override {}
};
COMPONENT(Ears)

struct Scene {
  Scene() {
    for (int index = 0; index < 300; ++index) {
      Object& tile = MakeBox({index % 20 * 1.1f, 0, index / 20 * 1.1f}, {1, 0.2, 1}, &dove);
      if (index % 5 == 0) tile.Add<Ears>();
      if (index % 10 == 0) tile.Find<Collider>()->SetTrigger(true);
    }
    for (int index = 0; index < 50; ++index)
      MakeBox({index % 10 * 2, 1, index / 10 * 2}, {0.5, 0.5, 0.5}).Add<RigidBody>();
    for (int index = 0; index < 150; ++index)
      MakeBox({index % 15 * 3 - 20, -1, index / 15 * 3 + 20}, {1, 1, 1});
  }
  ~Scene() { World::Clear(true); }

  static Object& MakeBox(const glm::vec3& at, const glm::vec3& size, Object* parent = nullptr) {
    Object& object = Object::Make("Box", parent);
    object.SetLocalPosition(at);
    object.Add<BoxCollider>().SetSize(size);
    return object;
  }

  Object& dove = Object::Make("Dove");
};

void PhysicsStep(benchmark::State& state) {
  Scene scene;
  float wave = 0;
  for (auto _ : state) {
    wave += 0.02f;
    scene.dove.SetPosition({0, 0.1f * std::sin(wave), 0});
    clock::Advance(physics::kStep);
    physics::Advance(nullptr, nullptr);
  }
}
BENCHMARK(PhysicsStep)->Unit(benchmark::kMicrosecond);

void Ray(benchmark::State& state) {
  Scene scene;
  for (auto _ : state) benchmark::DoNotOptimize(physics::Raycast({{5, 5, -5}, {0.1f, -0.5f, 1}}, 40));
}
BENCHMARK(Ray);

void SphereSweep(benchmark::State& state) {
  Scene scene;
  for (auto _ : state)
    benchmark::DoNotOptimize(physics::SweepSphere(0.33f, {{5, 1, -5}, {0.1f, -0.1f, 1}}, 20));
}
BENCHMARK(SphereSweep);

void CharacterMove(benchmark::State& state) {
  Scene scene;
  Object& player = Object::Make("Player");
  player.SetPosition({3, 2, 3});
  auto& character = player.Add<CharacterController>();
  int frame = 0;
  for (auto _ : state) character.Move({++frame % 200 < 100 ? 0.03f : -0.03f, -0.02f, 0});
}
BENCHMARK(CharacterMove);

}  // namespace
