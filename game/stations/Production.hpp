// What a station makes, and the four places where it is made and waits to be taken. All of it lies in the
// station's saved entries, so it goes on while nobody looks, and while the game is closed.
#pragma once

#include "game/stations/StationInstance.hpp"

namespace game::stations {

class Production {
 public:
  static constexpr int kPlaces = 4;

  virtual ~Production() = default;

  virtual CellState State(int place) const = 0;
  /// What is made there, or lies ready; no item in an empty place.
  virtual core::Ingredient Product(int place) const = 0;
  virtual core::Ticks StartTime(int place) const = 0;  // tells one production from the next
  virtual core::Ticks Remaining(int place) const = 0;  // until it is done; 0 or less when it is

  virtual void Open(int place) = 0;  // a locked one
  /// In the first free place, or behind what is being made.
  virtual void Start(const StationRecipe& recipe) = 0;
  virtual void Hurry(int place, core::Ticks by) = 0;
  /// What is there is gone.
  virtual void Clear(int place) = 0;
  /// Catches up with the clock. Whether anything changed.
  virtual bool Advance() = 0;
  /// What is being made is done, and what waits for its turn, too.
  void SpeedUpAll();

  /// The first place in that state, or -1.
  int Find(CellState state) const;
  int Count(CellState state) const;
  /// Whether this is made there, or, with `isReady`, waits to be taken.
  bool Has(const std::string& thing, bool isReady) const;
};

/// By the station's kind: side by side, or one after the other. None in what makes nothing. An error for a
/// station whose row lacks an entry that it needs.
std::unique_ptr<Production> ProductionOf(StationInstance& station);

}  // namespace game::stations
