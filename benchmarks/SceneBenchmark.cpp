// What the scene costs by itself, with callbacks that do nothing.
#include <benchmark/benchmark.h>

#include "engine/scene/Describe.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/Tween.hpp"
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

void PendingTweens(benchmark::State& state) {
  Object& object = Object::Make("Idler");
  Idler& idler = object.Add<Idler>();
  for (int index = 0; index < state.range(0); ++index) Later(idler, 1e9, [] {});
  for (auto _ : state) AdvanceTweens();
  object.DestroyNow();
  AdvanceTweens();
  World::Clear(true);
}
BENCHMARK(PendingTweens)->Arg(1000)->Unit(benchmark::kMicrosecond);

/// Copies a hundred objects, about as many as a small window has.
void CopyATemplate(benchmark::State& state) {
  Object& window = TemplateFromText(R"({"Idler": {}})");
  for (int index = 1; index < 100; ++index) Object::Make("Part", &window).Add<Idler>();
  for (auto _ : state) {
    Copy(window).DestroyNow();
    World::EndFrame();
  }
  ReleaseTemplates();
}
BENCHMARK(CopyATemplate)->Unit(benchmark::kMicrosecond);

}  // namespace scene_benchmark
