// Lets scripts use the stations of the dove without walking there.
#include "engine/app/Script.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationManager.hpp"

namespace workshops_scripts {

using namespace game;

stations::StationManager& Stations() { return engine::Scenes::Services().Get<stations::StationManager>(); }

/// "Campfire 1: FishFried Producing, Empty; ..."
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
      text += (place == 0 ? ": " : ", ") + product + (product.empty() ? "" : " ") + std::string(engine::NameOf(state));
    }
  }
  return text;
}

const engine::script::Report kStations("stations", [] { return Text(); });
const engine::script::Command kOpen("station TYPE", [](std::string type) {
  if (Stations().FindStations(type).empty()) throw engine::script::Failure("a " + type, Text());
  Stations().Open(type, "");
});

}  // namespace workshops_scripts
