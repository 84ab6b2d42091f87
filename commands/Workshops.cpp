// Lets scripts use the stations of the dove without walking there.
#include "engine/app/Script.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/Template.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/stations/Grow.hpp"
#include "game/stations/ProcessesManager.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationLook.hpp"
#include "game/stations/StationManager.hpp"

namespace workshops_scripts {

using namespace game;

stations::StationManager& Stations() { return engine::Scenes::Services().Get<stations::StationManager>(); }

/// Tells the level of each station and what its places do: "Campfire 1: FishFried Producing, Empty; ...".
std::string Text() {
  std::string text;
  for (const auto& station : Stations().GetAllStations()) {
    text += (text.empty() ? "" : "; ") + station->Name() + " " + std::to_string(station->GetLevel() + 1);
    const auto production = stations::ProductionOf(*station);
    if (!production) continue;
    production->Advance();
    for (int place = 0; place < stations::Production::kPlaces; ++place) {
      const stations::CellState state = production->State(place);
      if (state == stations::CellState::Disabled || state == stations::CellState::Locked) continue;
      const std::string product = production->Product(place).Thing.Uid;
      text += (place == 0 ? ": " : ", ") + product + (product.empty() ? "" : " ") +
              std::string(engine::NameOf(state));
    }
  }
  return text;
}

const engine::script::Report kStations("stations", [] { return Text(); });
const engine::script::Command kOpen("station TYPE", [](std::string type) {
  if (Stations().FindStations(type).empty()) throw engine::script::Failure("a " + type, Text());
  Stations().Open(type, "");
});

/// Shows a station's model. `part` tells how far the products are, 0 to 1. Without `part` the station
/// rests.
engine::Routine ShowModel(std::string type, std::optional<float> part) {
  static engine::Ref<engine::Object> shown;
  if (shown) shown->DestroyNow();
  shown = engine::Copy(*engine::FindTemplate("Construction/" + type + ".0"));
  if (shown->Layer() != engine::FindTemplate("Construction/WoodenFoundation.0")->Layer())
    engine::Copy(*engine::FindTemplate("Construction/WoodenFoundation.0"), shown);
  co_await engine::NextFrame();
  auto* const look = shown->Find<stations::StationLook>();
  const stations::Station* const station = engine::Asset<stations::Stations>("Stations").Find(type);
  if (!look || !station) co_return;
  std::vector<stations::StationLook::Made> made(stations::Production::kPlaces);
  for (size_t place = 0; part && place < made.size(); ++place) {
    const auto& recipes = station->Recipes;
    made[place] = {recipes.empty() ? "Plank" : recipes[place % recipes.size()].Product()->Thing.Uid, *part};
  }
  look->Show(made);
  if (auto* const palms = shown->FindBelow<stations::Grow>()) palms->Change(part.value_or(0) * 100);
}
const engine::script::Command kModel("model TYPE [PART]", ShowModel);

/// Builds a station of each missing type beside the dove. Puts things into the chests, and starts one
/// workshop of each type.
const engine::script::Command kWorkshops("workshops", [] {
  auto& services = engine::Scenes::Services();
  auto& dove = services.Get<construction::INewBuild>();
  int place = 0;
  for (const stations::Station& type : services.Get<stations::Stations>().List) {
    const float x = 4.5f + 1.5f * static_cast<float>(place % 7), z = 4.5f - 3 * static_cast<float>(place / 7);
    ++place;
    for (const float floor : {z, z + 1.5f})
      dove.Build({.Uid = "WoodenFoundation", .Position = {x, 0, floor}});
    if (Stations().FindStations(type.Uid).empty())
      dove.Build({.Uid = type.Uid, .Position = {x, 0, z}, .Angle = {0, 180, 0}});
    stations::StationInstance& station = *Stations().FindStations(type.Uid).front();
    if (type.Kind == stations::StationKind::ChestExtendable)
      for (const char* const thing : {"Hook", "Gear", "Axe"})
        station.StorageInput->Cells()[thing[0] % 15]->Set(&services.Get<items::Items>().Get(thing), 1);
    if (const auto production = stations::ProductionOf(station)) production->Start(type.Recipes.front());
  }
  services.Get<stations::StationClose>().Fire();  // refreshes the stations' marks
});

/// Lets all workshops of this type begin their first recipe anew.
const engine::script::Command kProduce("produce TYPE", [](std::string type) {
  for (stations::StationInstance* const station : Stations().FindStations(type)) {
    const auto production = stations::ProductionOf(*station);
    if (!production) continue;  // nets and the like
    production->Clear(0);
    production->Start(station->Type->Recipes.front());
    engine::Scenes::Services().Get<stations::ProcessesManager>().AddProcess(*station);
  }
});

}  // namespace workshops_scripts
