// How somebody walks on his own dove: round what stands there, and never into the sea.
#pragma once

#include <glm/vec3.hpp>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/Object.hpp"
#include "engine/scene/Routine.hpp"
#include "game/construction/NewBuildData.hpp"

namespace evening {

using engine::Routine;

Routine WalkTo(glm::vec3 place);  // or as near as a way leads
Routine Stroll();                 // anywhere
/// Where nothing hides it from whoever taps on it, and not again where he has tried it.
Routine GoBefore(engine::Ref<engine::Object> workshop, std::vector<glm::vec3>* tried);
/// From its middle to where to tap on it.
std::vector<glm::vec3> CornersInSight(const engine::Object& workshop);
std::string WhyShut(const engine::Object& workshop);         // as far as can be seen from here
engine::Object* WallBefore(const engine::Object& workshop);  // that hides it from here, or none
Routine GoToEdge(engine::Ref<engine::Object> shark);         // that is nearest to it

/// Where he gets to on his dove as it stands now, and from where he uses each workshop.
class Lanes {
 public:
  Lanes();
  ~Lanes();
  /// Nothing is cut off, and no workshop hidden, once this stands there too, and it is in reach itself.
  bool Stay(const game::construction::NewBuildValue& piece) const;
  /// Where there is most room around, away from these.
  glm::vec3 Widest(const std::vector<glm::vec3>& tried) const;

 private:
  using Spot = std::pair<int, int>;
  struct Print;  // of a piece on the floor

  std::set<Spot> Reach(const Print* print) const;
  bool IsInReach(const Print& print, const std::set<Spot>& reached) const;

  std::vector<Print> _walls;  // and whatever else is so high
  std::set<Spot> _floor, _reached;
  Spot _here;
  std::map<const engine::Object*, std::vector<Spot>> _before;  // the workshops
};

}  // namespace evening
