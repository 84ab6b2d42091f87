// Shows on the marks in the scene how far stations and timed chests are with their work.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/Timestamp.hpp"
#include "game/hud/StationProgress.hpp"
#include "game/progression/TimeDropManager.hpp"
#include "game/save/PlayerJson.hpp"
#include "game/stations/StationClose.hpp"
#include "game/stations/Stations.hpp"

namespace game::hud {

class StationMarker;

/// Entries of a station, which goes on changing them.
struct DataFromLongEntry {
  std::shared_ptr<save::LongEntry> Timestamp, Duration, Recipe;
};

class StationProgressManager {
 public:
  using Entries = std::vector<std::shared_ptr<save::LongEntry>>;

  StationProgressManager() {
    engine::Bound<stations::StationClose>().Listen(this, &StationProgressManager::UpdateProgress);
  }

  /// Adds a station by its entries and its output cells, which the station goes on changing. Further calls
  /// for the same object do nothing until `Delete`.
  void AddStation(engine::Object& root, const Entries& entries, const std::vector<items::CellRef>& cells);
  /// Adds a station whose progress comes from `source` instead.
  void AddUpdateDataStation(engine::Object& go, IDataSourceForStationProgress& source);
  void AddDrop(engine::Object& root, const std::string& uid);
  void Delete(const engine::Object& root) { Delete(root.Id()); }
  void Delete(int rootId) { _known.erase(rootId); }
  void Clear() { _known.clear(); }

  /// Shows the station's progress on its mark. True when a place holds something, but never for a collector.
  bool SetDataToMarker(engine::Object& root, StationMarker* marker);
  /// None for an unknown station, a collector, or one whose progress comes from a source.
  const StationProgress* GetProgress(const engine::Object& root);
  /// How far the plant of a station has grown, from 0 to 1.
  float GetGrowProgress(const engine::Object* station) const;

 private:
  struct Known {
    engine::Ref<engine::Object> root;
    Entries entries;
    std::vector<items::CellRef> cells;
    std::optional<StationProgress> progress;
    std::optional<DataFromLongEntry> longEntry;
    std::string drop;
    IDataSourceForStationProgress* source = nullptr;
  };

  Known& At(engine::Object& root);
  void Build(Known& known) const;
  void UpdateProgress();

  const core::ITimestamp& _timestamp = engine::Bound();
  const stations::Stations& _stations = engine::Bound();
  progression::TimeDropManager& _timeDrops = engine::Bound();
  std::map<int, Known> _known;  // by the id of the object that carries the mark
};

}  // namespace game::hud
