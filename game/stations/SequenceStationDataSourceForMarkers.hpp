#pragma once

#include "game/hud/StationProgress.hpp"

namespace game::stations {

/// What the marks show over stations that make one thing after the other.
class SequenceStationDataSourceForMarkers : public hud::AbstractDataSourceForStationProgress {
 public:
  std::string StationKind() const override { return "Sequence"; }
  std::optional<hud::StationProgress> GetProgress(engine::Object& go) override;
};

}  // namespace game::stations
