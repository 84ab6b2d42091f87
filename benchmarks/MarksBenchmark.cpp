// A hundred marks on things of the scene, or on the play screen: what they cost in each frame.
#include <benchmark/benchmark.h>

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"
#include "game/hud/HudMarkers.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

/// The argument is how many metres away the last mark stands.
void HundredMarks(benchmark::State& state) {
  PlayedGame game;
  PlayedGame::Enter("Game");
  auto& marks = PlayedGame::Get<hud::SceneMarkerSystem>();
  auto& progress = PlayedGame::Get<hud::StationProgressManager>();
  const engine::Object& eyes = engine::Camera::Main()->Owner();
  const auto entry = [](const char* key, std::int64_t value) {
    return std::make_shared<save::LongEntry>(save::LongEntry{key, value});
  };
  engine::Object* const station = engine::FindTemplate("Construction/Campfire.0");
  for (int i = 0; i < 100; ++i) {
    engine::Object& root = engine::Instantiate(engine::Scenes::Services(), *station);
    const float part = static_cast<float>(i) / 100, away = 1 + part * static_cast<float>(state.range(0));
    root.SetPosition(eyes.Position() + away * glm::vec3(std::sin(part * 6.28f), -1, std::cos(part * 6.28f)));
    const hud::MarkerSettings settings{.Root = root, .LayerPoint = root.Position(), .Distance = 4};
    if (i % 2) {
      marks.Add(settings, true, 0.7f);
      continue;
    }
    marks.AddStation(settings, true, 1);
    progress.AddStation(root,
                        {entry("Cell0", 2), entry("Timestamp0", engine::clock::Local()),
                         entry("Duration0", 3600 * engine::clock::kTicksPerSecond)},
                        {});
  }
  PlayedGame::Play(2);
  for (auto _ : state) marks.LateTick();
}
void HundredMarksOfThePlayScreen(benchmark::State& state) {
  PlayedGame game;
  PlayedGame::Enter("Game");
  const engine::Object& eyes = engine::Camera::Main()->Owner();
  for (int i = 0; i < 100; ++i)
    PlayedGame::Get<hud::ListenMarker>().Fire(std::make_shared<hud::Marker>(hud::Marker{
        .Uid = std::to_string(i),
        .Icon = "crab",
        .Position = eyes.Position() + eyes.Forward() * 9.f + eyes.Right() * static_cast<float>(i % 10 - 5),
        .DrawDistance = 20,
        .Less = true}));
  PlayedGame::Play(1);
  for (auto _ : state) PlayedGame::Get<hud::HudMarkerManager>().LateStep();
}
BENCHMARK(HundredMarksOfThePlayScreen)->Unit(benchmark::kMicrosecond);
BENCHMARK(HundredMarks)->Arg(2)->Arg(20)->Arg(60)->Unit(benchmark::kMicrosecond);

}  // namespace
