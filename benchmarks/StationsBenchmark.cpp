// A grown dove with forty workshops and stores, eight of them at work.
#include <benchmark/benchmark.h>

#include "engine/scene/World.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/stations/ProcessesManager.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationManager.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

struct BusyDove : PlayedGame {
  explicit BusyDove(int stations) {
    Enter("Game");
    const auto build = [](const std::string& uid, int place) {
      const float x = 1.5f * static_cast<float>(place % 16), z = -1.5f * static_cast<float>(place / 16 + 1);
      Get<construction::INewBuild>().Build({.Uid = uid, .Position = {x, 0, z}});
    };
    for (int place = 0; place < 260; ++place) build("WoodenFoundation", place);
    const auto& types = Get<stations::Stations>().List;
    for (int place = 0; place < stations; ++place) build(types[place % (types.size() - 2)].Uid, place);
    for (int working = 0; working < std::min(stations, 8); ++working) Work(working);
    Play(3);
  }

  static void Work(int number) {
    stations::StationInstance& station = *Get<stations::StationManager>().FindInstancesByKind(
        stations::StationKind::StationUpgradable)[number];
    stations::ProductionOf(station)->Start(station.Type->Recipes.back());  // the last recipe takes longest
    Get<stations::ProcessesManager>().AddProcess(station);
  }
};

/// Frames of the whole game, but without drawing.
void FrameOfWorkshops(benchmark::State& state) {
  BusyDove dove(static_cast<int>(state.range(0)));
  for (auto _ : state) engine::RunFrame(0.016);
  state.counters["pieces"] =
      static_cast<double>(dove.Get<construction::INewBuild>().GetAllBuildings().size());
  state.counters["stations"] =
      static_cast<double>(dove.Get<stations::StationManager>().GetAllStations().size());
  state.counters["at work"] = dove.Get<stations::ProcessesManager>().GetCurrent();
}
BENCHMARK(FrameOfWorkshops)->Arg(0)->Arg(40)->Unit(benchmark::kMicrosecond);

/// The first frame after the player was away for a month.
void AMonthLater(benchmark::State& state) {
  BusyDove dove(40);
  for (auto _ : state) {
    state.PauseTiming();
    engine::clock::Set(engine::clock::Utc() + 30 * engine::clock::kTicksPerDay);
    state.ResumeTiming();
    dove.Get<stations::ProcessesManager>().Correct();
    for (const auto& station : dove.Get<stations::StationManager>().GetAllStations())
      if (const auto production = stations::ProductionOf(*station)) production->Advance();
    engine::RunFrame(0.6);
  }
}
BENCHMARK(AMonthLater)->Unit(benchmark::kMillisecond);

}  // namespace
