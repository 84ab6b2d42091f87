// Forty running quests and all achievements, while a hundred statistics a second come in.
#include <benchmark/benchmark.h>

#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

void RunningQuests(benchmark::State& state) {
  PlayedGame game;
  PlayedGame::Enter("Game");
  PlayedGame::Play(1);
  auto& quests = PlayedGame::Get<quests::QuestManager>();
  quests.Load();
  PlayedGame::Get<player::PlayerManager>().GetPlayerJson()->Level = 9;
  PlayedGame::Get<core::LevelUpSignal>().Fire(8);
  for (const quests::Quest& quest : PlayedGame::Get<quests::QuestsDatabase>().GetAll())
    if (!quest.Quiet && quests.Started().size() < 40) PlayedGame::Get<quests::QuestAwake>().Fire(quest.Uid);
  PlayedGame::Play(1);
  constexpr int kFrames = 60, kStatistics = 100;
  constexpr const char* kKeys[] = {"achi.collect.Log", "player.walkDistance", "resource.collected.Any",
                                   "achi.craft.Rope"};
  for (auto _ : state)
    for (int frame = 0, told = 0; frame < kFrames; ++frame) {
      engine::clock::Advance(1. / kFrames);
      for (; told < kStatistics * (frame + 1) / kFrames; ++told)
        PlayedGame::Get<core::StatisticsAdd>().Fire(kKeys[told % 4], 1);
      quests.Tick();
    }
  state.counters["ms a frame"] =
      benchmark::Counter(static_cast<double>(state.iterations()) * kFrames / 1000,
                         benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
  state.counters["quests"] = static_cast<double>(quests.Started().size());
}
BENCHMARK(RunningQuests)->Unit(benchmark::kMillisecond);

}  // namespace
