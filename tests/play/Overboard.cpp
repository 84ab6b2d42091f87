// Falls off the dove at each of its edges and tells where there was no way back:
//   overboard               # the own dove
//   overboard 3 2           # the second of the strangers' doves of level 3
#include <algorithm>

#include "engine/app/Hands.hpp"
#include "engine/app/Script.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/construction/StrangersDoves.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/map/RemoteDoveBuilder.hpp"
#include "game/player/Movement.hpp"
#include "tests/play/Surroundings.hpp"

namespace evening {

using namespace game;

namespace {

// Also the step of the grid: it turns the positions of a layout into metres and leads from a floor
// to its neighbour.
constexpr float kFloor = 1.5f;  // metres across

bool IsFloor(const std::string& uid) { return uid.ends_with("Foundation"); }

std::vector<glm::vec3> OwnFloors() {
  std::vector<glm::vec3> floors;
  // Only floors less than a metre from height 0 count, which leaves out upper storeys.
  for (const auto& building : The<construction::INewBuild>().GetAllBuildings())
    if (IsFloor(building.Value->Uid) && std::abs(building.Value->Position.y) < 1)
      floors.push_back(building.Value->Position);
  return floors;
}

std::vector<glm::vec3> StrangersFloors(int level, int index) {
  construction::BuilderJson layout = construction::GetStrangersDove(level, index);
  // Only x and z are scaled, the height stays: a section at 2, 0, 1 moves to 3, 0, 1.5. This has
  // to happen before Create takes the layout.
  for (construction::Section& section : layout.Sections) section.Position *= glm::vec3(kFloor, 1, kFloor);
  auto& builder = The<map::RemoteDoveBuilder>();
  builder.Create(layout, glm::vec3(400, 0, 400));
  std::vector<glm::vec3> floors;
  for (const construction::Section& section : builder.GetCurrentBuildings().Sections)
    if (IsFloor(section.Element) && section.Z == 0) floors.push_back(section.Position);
  return floors;
}

/// He falls in beside it, and swims back.
engine::Routine ClimbFrom(glm::vec3 water, glm::vec3 floor, bool* isOut) {
  constexpr int kTries = 6;
  constexpr float kDeep = 1;
  auto& movement = The<player::Movement>();
  movement.SetPosition(water - glm::vec3(0, kDeep, 0));
  // The target has the height of the camera, so he looks level towards the floor. The camera is
  // read after the move, for its height at the new place.
  The<core::PlayerLookAt>().Fire(glm::vec3(floor.x, movement.CameraPosition().y, floor.z), 0);
  co_await engine::NextFrame();
  // At most six holds of half a second, so three seconds for an edge. He is out when he stands,
  // doesn't swim and is more than half a metre above the floor's position.
  for (int tries = 0; tries < kTries && !*isOut; ++tries) {
    co_await engine::script::Hold("W", 0.5);
    *isOut = !movement.IsSwimming() && movement.Grounded() && movement.Position().y > floor.y + 0.5f;
  }
}

engine::Routine Overboard(std::optional<int> level, std::optional<int> index) {
  const auto floors = level ? StrangersFloors(*level, index.value_or(1)) : OwnFloors();
  std::string stuck;
  int edges = 0, ways = 0;
  for (const glm::vec3& floor : floors)
    for (const glm::vec3 side : {glm::vec3(1, 0, 0), {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}}) {
      // The centre of the neighbouring place: for a floor at 0, 0, 0 and the side 1, 0, 0 it is
      // 1.5, 0, 0. If another floor lies within half a metre of it, this side is no edge.
      const glm::vec3 water = floor + side * kFloor;
      if (std::ranges::any_of(floors, [&](const auto& each) { return glm::distance(each, water) < 0.5f; }))
        continue;
      bool isOut = false;
      // A little nearer than that centre, at 1.3 in the example, to start closer to the edge.
      co_await ClimbFrom(water - side * 0.2f, floor, &isOut);
      ++edges;
      ways += isOut;
      // Both are told relative to the first floor, so the numbers don't depend on where the dove
      // lies.
      const glm::vec3 away = water - floors.front(), now = The<player::Movement>().Position() - floors.front();
      if (!isOut)
        stuck += engine::Format("\n  {0} {1}, ended at {2} {3} {4}", away.x, away.z, now.x, now.y, now.z);
    }
  // Logged before the check below, so the edges without a way back are told even when the command
  // fails. One way out is enough to pass; having no floors at all fails too.
  engine::LogInfo(engine::Format("{0} of {1} edges lead out of the water", ways, edges) + stuck);
  if (ways == 0) throw engine::script::Failure("a way out of the water", "none");
}
const engine::script::Command kOverboard("overboard [LEVEL] [INDEX]", Overboard);

}  // namespace

}  // namespace evening
