// What the scene itself costs: nobody's callback does anything here.
#include <benchmark/benchmark.h>

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace scene_benchmark {

using namespace engine;

struct Idler : Component {
  void OnFrame() override { ++frames; }
  int frames = 0;
};
COMPONENT(Idler)

void FrameOfObjects(benchmark::State& state) {
  for (int index = 0; index < state.range(0); ++index) Object::Make("Idler").Add<Idler>();
  World::FrameCallbacks();
  for (auto _ : state) {
    World::FrameCallbacks();
    World::Routines().ResumeAfterTicks();
    World::LateFrameCallbacks();
    World::Routines().ResumeAtEndOfFrame();
    World::EndFrame();
  }
  World::Clear(true);
}
BENCHMARK(FrameOfObjects)->Arg(5000)->Unit(benchmark::kMillisecond);

}  // namespace scene_benchmark
