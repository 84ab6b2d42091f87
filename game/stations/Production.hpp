// The four places of a station in which things are made and wait to be taken. They are saved with the
// station, so the work goes on while no window shows it, and while the game is closed.
#pragma once

#include "game/stations/StationInstance.hpp"

namespace game::stations {

class Production {
 public:
  static constexpr int kPlaces = 4;

  virtual ~Production() = default;

  virtual CellState State(int place) const = 0;
  /// What is being made, waits for its turn or is ready in this place. An empty place has no item.
  virtual core::Ingredient Product(int place) const = 0;
  virtual core::Ticks StartTime(int place) const = 0;  // by the local clock
  virtual core::Ticks Remaining(int place) const = 0;  // of a product that isn't ready yet

  virtual void Open(int place) = 0;  // unlocks the place
  /// Begins the recipe in the first free place, or queues it there. Throws when no place is free.
  virtual void Start(const StationRecipe& recipe) = 0;
  virtual void SpeedUp(int place, core::Ticks by) = 0;
  /// Empties the place. Its product is lost.
  virtual void Clear(int place) = 0;
  /// Catches up with the clock. Returns whether a product was finished or dropped.
  virtual bool Advance() = 0;
  /// Finishes what is being made, and all that waits for its turn.
  void SpeedUpAll();

  /// The first place in that state, or -1.
  int Find(CellState state) const;
  int Count(CellState state) const;
  /// Whether this item is in any of the places. With `isReady`, only places that are ready count.
  bool Has(const std::string& thing, bool isReady) const;
};

/// The production of a station: side by side, or one after the other. Null for stations that don't work in
/// such places. Throws when the station's row lacks an entry that is needed.
std::unique_ptr<Production> ProductionOf(StationInstance& station);

}  // namespace game::stations
