// Puts stations to work as their windows do.
#pragma once

#include "game/stations/ProcessesManager.hpp"
#include "game/stations/StationManager.hpp"

namespace works {

/// Begins to make what this recipe yields, without taking its ingredients.
inline void Begin(game::stations::StationInstance& station, int place, const std::string& recipe) {
  for (const auto& each : station.Type->Recipes) {
    if (each.Uid != recipe) continue;
    station.StorageOutput->Cells()[place]->Set(each.Product()->Item, each.Product()->Amount);
    station.FindAll("Cell")[place]->Value = static_cast<int>(game::stations::CellState::Producing);
    station.FindAll("Timestamp")[place]->Value = engine::clock::Local();
    station.FindAll("Duration")[place]->Value = each.Duration() * engine::clock::kTicksPerSecond;
  }
}

}  // namespace works
