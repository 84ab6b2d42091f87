// Puts marks over things for scripts that look at them.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/World.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/stations/Stations.hpp"
#include "game/stations/UIStationComponent.hpp"

namespace {

using namespace game;

hud::SceneMarkerSystem& Marks() { return engine::Scenes::Services().Get<hud::SceneMarkerSystem>(); }

// Throws when nothing is found, so callers can use the reference without a check.
engine::Object& Named(const std::string& name) {
  engine::Object* const found = engine::World::FindByName(name);
  return found ? *found : throw engine::script::Failure(name, "nothing of that name");
}

/// Marks the next station of a type that has no mark. It makes a thing in so many seconds, and another one
/// that is ready or takes twice as long.
void Work(std::string type, std::optional<int> seconds, std::optional<std::string> thing,
          std::optional<std::string> second) {
  auto& scene = engine::Scenes::Services();
  const stations::Station* const row = scene.Get<stations::Stations>().Find(type);
  // Stations that have a mark are passed over, so calling this again marks the next one of the
  // type. The return below ends it after one station; falling out of the loop means that none was
  // left.
  for (auto* const station : engine::World::FindAll<stations::UIStationComponent>()) {
    if (station->Station != type || Marks().Get(station->Owner())) continue;
    Marks().AddStation({.Root = station->Owner(),
                        .LayerPoint = station->Owner().Position(),
                        .Icon = row->Icon,
                        .Distance = 4,
                        .StationKind = row->Kind},
                       true, 1);
    // Each cell is described by three entries whose keys end in its place: "Cell0", "Timestamp0"
    // and "Duration0" for the first, the same with 1 for the second.
    hud::StationProgressManager::Entries entries;
    std::vector<items::CellRef> cells;
    const auto add = [&](int state, std::int64_t length, const std::optional<std::string>& made) {
      // Taken before the new cell is pushed, so the count is still the place this cell will get.
      const std::string place = std::to_string(cells.size());
      const auto entry = [&](const char* key, std::int64_t value) {
        entries.push_back(std::make_shared<save::LongEntry>(save::LongEntry{key + place, value}));
      };
      entry("Cell", state);
      // The start lies a third of the length back: for 30 seconds it is 10 seconds ago, while
      // Duration holds the full 30. Multiplying before dividing keeps the rounding below one tick.
      entry("Timestamp", engine::clock::Local() - length * engine::clock::kTicksPerSecond / 3);
      entry("Duration", length * engine::clock::kTicksPerSecond);
      cells.push_back(std::make_shared<items::Cell>());
      if (made) cells.back()->Put(scene.Get<items::Items>().Get(*made), 1);
    };
    // The seconds choose the state, not the thing. Without them the length is 0, so the timestamp
    // is the present moment.
    add(seconds ? 2 : 1, seconds.value_or(0), thing);
    // Added even when no second thing is named; its cell then stays empty.
    add(second ? 3 : 1, 0, second);
    scene.Get<hud::StationProgressManager>().AddStation(station->Owner(), entries, cells);
    return;
  }
  throw engine::script::Failure("a " + type + " without a mark", "none");
}

void Mark(std::string name, std::string tool) {
  hud::MarkerSettings settings{.Root = Named(name)};
  settings.SetIcon(tool);
  Marks().Add(settings, true, 0.7f);
}

const engine::script::Command kWork("work STATION [SECONDS] [THING] [READY]", Work);
const engine::script::Command kMark("mark NAME TOOL", Mark);

}  // namespace
