// Keeps the navmesh of the player's own dove up to date while boarders walk there and the dove changes.
#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/enemies/BuildAStarNavMesh.hpp"

namespace game::enemies {

class DoveNavMeshUpdater {
 public:
  /// Builds the navmesh anew when the dove has changed. Each boarder on deck calls this every frame.
  void Update();

 private:
  size_t Summarize(const construction::NewBuildings& buildings) const;

  const construction::NewBuildProxyHelper& _dove = engine::Bound();
  IBuildNavMesh& _buildNavMesh = engine::Bound();
  double _asked = -1e9, _nextLook = 0;  // in game time
  glm::vec3 _size{0};                   // of the ground searched last
  size_t _known = 0;                    // a hash of the buildings at the last search
};

}  // namespace game::enemies
