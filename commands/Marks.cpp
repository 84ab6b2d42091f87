// Lets scripts put marks over things, to look at them.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/World.hpp"
#include "game/hud/Marker.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/stations/Stations.hpp"
#include "game/stations/UIStationComponent.hpp"

namespace {

using namespace game;

hud::SceneMarkerSystem& Marks() { return engine::Scenes::Services().Get<hud::SceneMarkerSystem>(); }

engine::Object& Named(const std::string& name) {
  engine::Object* const found = engine::World::FindByName(name);
  return found ? *found : throw engine::script::Failure(name, "nothing of that name");
}

/// Shows the last station of a type as if it made `thing` in so many seconds, and had another thing `ready`.
void Work(std::string type, std::optional<int> seconds, std::optional<std::string> thing,
          std::optional<std::string> ready) {
  auto& scene = engine::Scenes::Services();
  auto& progress = scene.Get<hud::StationProgressManager>();
  const stations::Station& row = *scene.Get<stations::Stations>().Find(type);
  auto all = engine::World::FindAll<stations::UIStationComponent>();
  std::erase_if(all, [&](const auto* station) { return station->Station != type; });
  if (all.empty()) throw engine::script::Failure("a " + type, "none");
  engine::Object& station = all.back()->Owner();
  Marks().AddStation(
      {.Root = station, .LayerPoint = station.Position(), .Icon = row.Icon, .StationKind = row.Kind}, true,
      1);

  hud::StationProgressManager::Entries entries;
  std::vector<items::CellRef> cells;
  const auto add = [&](const std::optional<std::string>& made, std::int64_t length) {
    constexpr int kEmpty = 1, kProducing = 2, kReady = 3;
    const std::string place = std::to_string(cells.size());
    const auto entry = [&](const char* key, std::int64_t value) {
      entries.push_back(std::make_shared<save::LongEntry>(save::LongEntry{key + place, value}));
    };
    entry("Cell", !made ? kEmpty : length > 0 ? kProducing : kReady);
    entry("Timestamp", engine::clock::Local() - length * engine::clock::kTicksPerSecond / 3);
    entry("Duration", length * engine::clock::kTicksPerSecond);
    cells.push_back(std::make_shared<items::Cell>());
    if (made) cells.back()->Put(scene.Get<items::Items>().Get(*made), 1);
  };
  add(thing, seconds.value_or(0));
  add(ready, 0);
  progress.Delete(station);
  progress.AddStation(station, entries, cells);
}

void Tell(std::string name, std::string key) {
  engine::Object& root = Named(name);
  Marks().AddStory(
      root, [] {}, root, key);
}

/// Lets a lesson ask for this station. An arrow leads to the station while it is out of sight.
void Want(std::string station) {
  quests::QuestManager::TutorialStationNeedOpen = std::vector<std::string>{station};
}

/// Shows an icon on the play screen over this place, with `range` only within that many metres.
void Sign(std::string icon, float x, float y, float z, std::optional<float> range) {
  engine::Scenes::Services().Get<hud::ListenMarker>().Fire(
      std::make_shared<hud::Marker>(hud::Marker{.Uid = icon + std::to_string(x),
                                                .SupportUid = icon,
                                                .Icon = icon,
                                                .Position = {x, y, z},
                                                .DrawDistance = range.value_or(0),
                                                .Less = range.has_value()}));
}

const engine::script::Command kWork("work STATION [SECONDS] [THING] [READY]", Work);
const engine::script::Command kTell("tell NAME STORY", Tell);
const engine::script::Command kWant("want STATION", Want);
const engine::script::Command kSign("sign ICON X Y Z [RANGE]", Sign);

}  // namespace
