#pragma once

#include "engine/base/Numbers.hpp"
#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildSettings.hpp"

namespace game::construction {

/// Tells who climbs aboard whether a wall is in the way.
class BuilderHelper {
 public:
  /// On any side of the cell around this point, on its storey.
  bool HasWall(const glm::vec3& look) const {
    const float grid = _settings.Grid;
    const glm::vec3 cell(static_cast<float>(engine::Round(look.x / grid)) * grid, look.y,
                         static_cast<float>(engine::Round(look.z / grid)) * grid);
    return _data.IsDataCollide({grid, 0.2f, grid}, cell, {NewConstructionTypes::Wall});
  }

 private:
  const NewBuildSettings& _settings = engine::Bound();
  const NewBuildData& _data = engine::Bound();
};

}  // namespace game::construction
