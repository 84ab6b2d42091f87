#pragma once

#include "game/hud/StationProgress.hpp"
#include "game/stations/Stations.hpp"

namespace game::stations {

/// What the marks show over stations that make one thing after the other.
class SequenceStationDataSourceForMarkers : public hud::AbstractDataSourceForStationProgress {
 public:
  stations::StationKind StationKind() const override { return stations::StationKind::Sequence; }
  std::optional<hud::StationProgress> GetProgress(engine::Object& go) override;
};

}  // namespace game::stations
