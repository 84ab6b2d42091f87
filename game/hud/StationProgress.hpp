// How far a station is with what it makes, as its mark in the scene shows it.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Object.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/items/Storage.hpp"

namespace game::stations {
class StationInstance;
enum class StationKind;
}  // namespace game::stations

namespace game::hud {

/// One production that takes time.
class BaseCellProgress {
 public:
  void Init(core::Ticks start, core::Ticks duration) { Start = start, End = start + duration; }
  /// Lets the production begin and end earlier by `by`. Nothing happens when that is below 0.
  void Advance(core::Ticks by) {
    if (by > 0) Start -= by, End -= by;
  }
  /// Brings the progress up to date. Returns true when the production is finished.
  bool Actualize(core::Ticks now);

  bool IsProduce = false;       // under way, or still to begin
  int Minutes = 0, Second = 0;  // left; the minutes go on beyond an hour
  float Progress = 0;           // from 0 to 1
  core::Ticks Start = 0, End = 0;
};

/// One place of a station.
class CellProgress : public BaseCellProgress {
 public:
  bool IsEmpty = true;
  items::CellRef Cell;  // of the station's output; may be none

  std::string Icon() const;  // of the item in the cell, or ""
  /// What ends first stands first, then what is ready, then empty places.
  bool IsBefore(const CellProgress& other) const;
};

struct StationProgress {
  bool IsNeedSort = false;     // something has ended or begun since its mark put the places in order
  bool IsEmpty = true;         // no place holds anything
  bool IsTimerActive = false;  // some place is at work
  bool IsInTurn = false;       // each place begins when the one before it ends
  std::vector<CellProgress> Cells;

  BaseCellProgress Main;
  bool IsInit = false;  // was brought up to date once

  void Actualize(core::Ticks now);

 private:
  void ClampToNow(core::Ticks now);
};

/// Tells the progress of all stations of one kind, if `StationProgressManager` doesn't read it from entries.
struct IDataSourceForStationProgress {
  virtual ~IDataSourceForStationProgress() = default;
  virtual stations::StationKind StationKind() const = 0;
  virtual void AddStation(engine::Object& go, stations::StationInstance& station) = 0;
  /// None for a station that wasn't added.
  virtual std::optional<StationProgress> GetProgress(engine::Object& go) = 0;
  /// True once a second for each station.
  virtual bool IsNeedUpdate(const engine::Object& go) = 0;
};

class AbstractDataSourceForStationProgress : public IDataSourceForStationProgress {
 public:
  void AddStation(engine::Object& go, stations::StationInstance& station) override;
  bool IsNeedUpdate(const engine::Object& go) override;

 protected:
  stations::StationInstance* InstanceOf(const engine::Object& go) const;  // or none

 private:
  struct Known {
    engine::Ref<stations::StationInstance> station;
    core::Ticks lastUpdate = -engine::clock::kTicksPerSecond;  // by the steady clock
  };
  std::map<int, Known> _instances;  // by the id of the station's object
};

}  // namespace game::hud
