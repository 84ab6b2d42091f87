// How the automatic player walks on the dove: around or over what stands there, and not into the sea.
#pragma once

#include <glm/vec3.hpp>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/Object.hpp"
#include "engine/scene/Routine.hpp"
#include "game/construction/NewBuildData.hpp"

namespace autoplayer {

using engine::Routine;

Routine WalkTo(glm::vec3 place);  // or as near as the floor leads
Routine Stroll();                 // to a random place
/// Walks to a place from which the workshop can be tapped, away from the places in `tried`, and adds the new
/// place to `tried`. Without such a place walks towards the workshop itself.
Routine GoBefore(engine::Ref<engine::Object> workshop, std::vector<glm::vec3>* tried);
/// Offsets from the workshop's middle to the points that a tap from here would hit; all points if there are
/// none.
std::vector<glm::vec3> CornersInSight(const engine::Object& workshop);
std::string WhyShut(const engine::Object& workshop);         // why the workshop stayed shut, for messages
engine::Object* WallBefore(const engine::Object& workshop);  // the wall that hides the workshop, or null
Routine GoToEdge(engine::Ref<engine::Object> shark);         // to the floor nearest to the shark

/// The free floor that the player can reach, and the spots from which each workshop can be used.
class Lanes {
 public:
  Lanes();
  ~Lanes();
  /// Whether the player can still walk about and use all workshops once this piece is built, and can reach
  /// the piece itself.
  bool Stay(const game::construction::NewBuildValue& piece) const;
  /// The reachable place with the most free floor around it, away from the places in `tried`.
  glm::vec3 Widest(const std::vector<glm::vec3>& tried) const;

 private:
  using Spot = std::pair<int, int>;
  struct Print;  // the ground that a piece covers

  std::set<Spot> Reach(const Print* print) const;
  bool IsInReach(const Print& print, const std::set<Spot>& reached) const;

  std::vector<Print> _walls;  // walls and other high pieces
  std::set<Spot> _floor, _reached;
  Spot _here;
  std::map<const engine::Object*, std::vector<Spot>> _before;  // spots from which each workshop is seen
};

}  // namespace autoplayer
