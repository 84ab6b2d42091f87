// Where those who came aboard can walk on the player's own dove, whatever is built or broken meanwhile.
#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/enemies/BuildAStarNavMesh.hpp"

namespace game::enemies {

class DoveGround {
 public:
  /// Finds the ways anew when the dove has changed. Called all the time while somebody walks there.
  void Watch();

 private:
  size_t Summarize(const construction::NewBuildings& buildings) const;

  const construction::NewBuildProxyHelper& _dove = engine::Bound();
  IBuildNavMesh& _ways = engine::Bound();
  double _asked = -1e9, _nextLook = 0;  // in game time
  glm::vec3 _size{0};                   // of the ground looked at last
  size_t _known = 0;                    // what stood there
};

}  // namespace game::enemies
