// Lets scripts use the stations of the dove without walking there.
#include "engine/app/Script.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/Template.hpp"
#include "game/startup/Grow.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationLook.hpp"
#include "game/stations/StationManager.hpp"

namespace workshops_scripts {

using namespace game;

stations::StationManager& Stations() { return engine::Scenes::Services().Get<stations::StationManager>(); }

/// "Campfire 1: FishFried Producing, Empty; ..."
std::string Text() {
  std::string text;
  // Levels are kept from 0 and shown from 1.
  for (const auto& station : Stations().GetAllStations()) {
    text += (text.empty() ? "" : "; ") + station->Name() + " " + std::to_string(station->GetLevel() + 1);
    const auto production = stations::ProductionOf(*station);
    if (!production) continue;
    // Comes before the states are read, so that the report shows what this step leaves.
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
  // The failure carries the whole report, so the script's reader sees which stations there are.
  if (Stations().FindStations(type).empty()) throw engine::script::Failure("a " + type, Text());
  Stations().Open(type, "");
});

/// The model alone, with as much of everything made in it: 0 to 1, and none when it rests.
engine::Routine ShowModel(std::string type, std::optional<float> part) {
  // Lives on between the commands, so that each call removes the model of the last one.
  static engine::Ref<engine::Object> shown;
  if (shown) shown->DestroyNow();
  shown = engine::Copy(*engine::FindTemplate("Construction/" + type + ".0"));
  // A model on another layer than the foundation gets one as its child; one on the same layer
  // stands alone.
  if (shown->Layer() != engine::FindTemplate("Construction/WoodenFoundation.0")->Layer())
    engine::Copy(*engine::FindTemplate("Construction/WoodenFoundation.0"), shown);
  co_await engine::NextFrame();
  auto* const look = shown->Find<stations::StationLook>();
  const stations::Station* const station = engine::Asset<stations::Stations>("Stations").Find(type);
  // A model without a look or without a known station stays visible as it is, only empty.
  if (!look || !station) co_return;
  std::vector<stations::StationLook::Made> made(stations::Production::kPlaces);
  for (size_t place = 0; part && place < made.size(); ++place) {
    const auto& recipes = station->Recipes;
    // The recipes go round: with two of them, places 0 and 2 show the same product. Without a part
    // the loop doesn't run and the places stay blank.
    made[place] = {recipes.empty() ? "Plank" : recipes[place % recipes.size()].Product()->Thing.Uid, *part};
  }
  look->Show(made);
  // Takes the part as a percentage, 50 for 0.5.
  if (auto* const palms = shown->FindBelow<startup::Grow>()) palms->Change(part.value_or(0) * 100);
}
const engine::script::Command kModel("model TYPE [PART]", ShowModel);

/// All places of a station make something, as many of each kind of thing as it knows.
void Produce(std::string type) {
  for (stations::StationInstance* const station : Stations().FindStations(type)) {
    const auto production = stations::ProductionOf(*station);
    if (!production) continue;
    // Takes the recipes in turn until no place is empty: two recipes fill places with A, B, A and
    // so on. Start has to occupy an empty place each time, since nothing else ends the loop.
    for (size_t recipe = 0; production->Find(stations::CellState::Empty) >= 0; ++recipe)
      production->Start(station->Type->Recipes[recipe % station->Type->Recipes.size()]);
  }
}
const engine::script::Command kProduce("produce TYPE", Produce);

}  // namespace workshops_scripts
