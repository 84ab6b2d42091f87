#include "game/stations/SequenceStationDataSourceForMarkers.hpp"

#include "game/stations/Production.hpp"

namespace game::stations {

std::optional<hud::StationProgress> SequenceStationDataSourceForMarkers::GetProgress(engine::Object& go) {
  StationInstance* const station = InstanceOf(go);
  if (!station) return std::nullopt;
  const std::unique_ptr<Production> production = ProductionOf(*station);
  production->Advance();
  hud::StationProgress progress;
  for (int place = 0; place < Production::kPlaces; ++place) {
    const core::Ingredient product = production->Product(place);
    if (!product.Item) continue;
    hud::CellProgress& cell = progress.Cells.emplace_back();
    cell.IsEmpty = progress.IsEmpty = false;
    cell.Cell = std::make_shared<items::Cell>();
    cell.Cell->Put(*product.Item, product.Amount);
    if (production->State(place) == CellState::Ready) cell.Progress = 1;
    if (production->State(place) != CellState::Producing) continue;
    const core::Ticks start = production->StartTime(place), now = engine::clock::Local();
    cell.Init(start, now + production->Remaining(place) - start);
    cell.Actualize(now);
    progress.IsTimerActive = true;
  }
  return progress;
}

}  // namespace game::stations
