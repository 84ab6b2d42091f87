// Fifty effects on the player and twenty enemies with their bars: what they cost in each frame.
#include <benchmark/benchmark.h>

#include "engine/scene/Tween.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/player/HealthBarManager.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

void FightsAndEffects(benchmark::State& state) {
  PlayedGame game;
  PlayedGame::Enter("Game");
  PlayedGame::Play(1);
  auto& bars = PlayedGame::Get<player::HealthBarManager>();
  for (int i = 0; i < 20; ++i) {
    engine::Object& enemy = engine::Object::Make("Enemy");
    enemy.SetPosition({i % 5, 1, 2 + i / 5});
    bars.Create(enemy, 100)->Distance = 9;
  }
  for (int i = 0; i < 50; ++i) PlayedGame::Get<core::CharacteristicChanged>().Fire("Swimming.on");
  for (auto _ : state) {
    engine::clock::Advance(1 / 60.);
    engine::AdvanceTweens();
    bars.LateStep();
  }
}
BENCHMARK(FightsAndEffects)->Unit(benchmark::kMicrosecond);

}  // namespace
