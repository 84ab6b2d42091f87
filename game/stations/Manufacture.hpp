// The machine in a station: it turns time and ingredients into what its recipe makes.
#pragma once

#include <cstdint>

#include "game/stations/Stations.hpp"

namespace game::stations {

class IManufacture {
 public:
  using Cells = std::vector<items::CellRef>;

  virtual ~IManufacture() = default;

  const StationRecipe* Recipe = nullptr;  // being made
  Cells Input, Output;                    // the station's own
  std::shared_ptr<save::LongEntry> Progress;  // seconds gathered for the next run

  virtual std::int64_t Estimated() const = 0;  // seconds that this run still takes
  virtual float Percentage() const = 0;        // of this run, from 0 to 1
  virtual int Duration() const = 0;            // seconds of a run, as the player reads it
  /// Makes as much as the time, the ingredients and the room allow.
  virtual void Execute(int seconds) = 0;
  virtual void Reset() = 0;
  virtual bool RecipeIsActual() const = 0;  // it could run now
  virtual int CalculateSteps() const = 0;   // runs that can be finished now; -1 for none
};

}  // namespace game::stations
