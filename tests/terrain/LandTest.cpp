// Walks over every island that the game comes with, and looks at what stands there.
#include <gmock/gmock.h>

#include <cmath>
#include <set>

#include "engine/base/Random.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/navigation/NavMesh.hpp"
#include "engine/physics/RigidBody.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"
#include "game/terrain/Land.hpp"
#include "game/world/Doors.hpp"
#include "game/world/EnvironmentModel.hpp"

namespace land_test {

using namespace engine;

struct Land : testing::TestWithParam<std::string> {
  Land() : island(Copy(*FindTemplate("Islands/" + GetParam()))) {}
  ~Land() override {
    World::Clear(true);
    ReleaseTemplates();
  }

  /// The places for enemies, boxes, ore and trash.
  std::vector<Object*> Places() const {
    std::vector<Object*> places;
    for (const char* const group : {"Enemies", "Boxes", "Ore", "Trash"})
      for (Object* const place : island.Child(group)->Children()) places.push_back(place);
    return places;
  }
  glm::vec3 Spawn() const { return island.Find<game::world::IslandPoints>()->PlayerSpawn->Position(); }

  Object& island;
};

std::string Tell(const glm::vec3& at) {
  return std::to_string(at.x) + " " + std::to_string(at.y) + " " + std::to_string(at.z);
}
std::string Tell(const Object& place) {
  return place.Parent()->Name() + " " + place.Name() + " at " + Tell(place.Position());
}

/// A body that runs about without looking.
class Rambler {
 public:
  Rambler() : _body(Copy(TemplateFromText(R"({"CharacterController": {"Height": 1.6, "Radius": 0.3}})"))) {}

  /// Whether the body gets away from `start` in any direction.
  bool GetsAwayFrom(const glm::vec3& start) {
    for (float heading = 0; heading < 6.28f; heading += 0.26f) {
      _body.SetPosition(start + glm::vec3(0, 0.95f, 0));
      Run(25, heading);
      if (glm::distance(start, Feet()) > 1.2f) return true;
    }
    return false;
  }
  void Run(int steps) { Run(steps, _chance.Float(0, 6.28f)); }
  void Run(int steps, float heading) {
    for (int step = 0; step < steps; ++step)
      _body.Find<CharacterController>()->Move({std::sin(heading) * 0.08f, -0.16f, std::cos(heading) * 0.08f});
  }
  /// True when there is ground above the body, and none below.
  bool HasFallenThrough() const {
    const glm::vec3 high(Feet().x, 60, Feet().z);
    return !HasGroundBelow() && physics::Raycast({high, {0, -1, 0}}, 100, {"Island"});
  }
  bool IsInTheWater() const { return Feet().y < -1; }
  glm::vec3 Feet() const { return _body.Position() - glm::vec3(0, 0.8f, 0); }
  bool HasGroundBelow() const {
    return physics::Raycast({Feet() + glm::vec3(0, 0.5f, 0), {0, -1, 0}}, 20, {"Island", "Wall"}).has_value();
  }

 private:
  Object& _body;
  Random _chance{3};
};

TEST_P(Land, CanBeWalkedAllOver) {
  for (const auto* const door : World::FindAll<game::world::DoorController>())
    door->Owner().SetActive(false);  // doors open for the player
  const auto mesh = NavMesh::Build({{0, 20, 0}, {90, 21, 90}},
                                   {.CellSize = 0.2f, .AgentRadius = 0.2f, .StepHeight = 0.3f, .Slope = 45});
  Rambler rambler;
  std::vector<std::string> traps;
  for (const Object* const place : Places()) {
    const auto route = mesh->FindPath(Spawn(), place->Position());
    if (route.empty() || glm::distance(route.back(), place->Position()) > 1.8f)
      traps.push_back("no way leads to " + Tell(*place));
    if (!rambler.GetsAwayFrom(place->Position())) traps.push_back("nobody gets away from " + Tell(*place));
    rambler.Run(20);
    if (!rambler.HasGroundBelow()) traps.push_back("one falls through near " + Tell(*place));
  }
  EXPECT_THAT(traps, testing::IsEmpty());
}

TEST_P(Land, HoldsNobodyWhoRunsAboutWithoutLooking) {
  Rambler rambler;
  std::vector<std::string> traps;
  for (const Object* const place : Places()) {
    ASSERT_TRUE(rambler.GetsAwayFrom(place->Position())) << Tell(*place);
    for (int leg = 0; leg < 8 && !rambler.IsInTheWater(); ++leg) {
      rambler.Run(70);
      const glm::vec3 here = rambler.Feet();
      if (rambler.HasFallenThrough())
        traps.push_back("one falls through at " + Tell(here));
      else if (!rambler.IsInTheWater() && !rambler.GetsAwayFrom(here))
        traps.push_back("nobody gets away from " + Tell(here));
    }
  }
  EXPECT_THAT(traps, testing::IsEmpty());
}

/// The smallest gap between a thing and the ground below.
float GapBelow(const Object& thing) {
  float gap = INFINITY;
  for (const Model* const model : thing.FindAllBelow<Model>())
    for (const Mesh::Group& group : model->GetMesh()->Groups())
      for (const Mesh::Vertex& vertex : group.vertices) {
        const glm::vec3 place = model->Owner().Matrix() * glm::vec4(vertex.position, 1);
        const auto ground = physics::Raycast({{place.x, 60, place.z}, {0, -1, 0}}, 100, {"Island"});
        if (!ground || ground->point.y < 0) return 0;  // over water
        gap = std::min(gap, place.y - ground->point.y);
      }
  return gap;
}

TEST_P(Land, CarriesWhatStandsOnIt) {
  constexpr float kGap = 0.03f;
  const std::set<std::string> held{"Coat", "HangarNoteSheet", "HeldLetter", "Motor"};  // held by other things
  std::vector<std::string> hanging;
  for (const Object* const thing : island.Children())
    if (const float gap = GapBelow(*thing); gap > kGap && gap < 100 && !held.contains(thing->Name()))
      hanging.push_back(Tell(*thing) + " hangs " + std::to_string(gap));
  EXPECT_THAT(hanging, testing::IsEmpty());
}

TEST_P(Land, HasNoShrubsInHousesBoxesAndOre) {
  using game::terrain::Floor, game::terrain::Footing;
  constexpr float kOverEdge = 0.35f;  // metres; leaves may hang over the edge
  std::vector<Floor> clear;
  for (const Object* const thing : island.Children())
    if (const auto* const footing = thing->Find<Footing>()) {
      const glm::vec3 at = thing->LocalPosition();
      clear.push_back({{at.x, at.z}, footing->Size / 2.f - kOverEdge, thing->LocalAngles().y, 0, 0});
    }
  for (const char* const group : {"Boxes", "Ore", "Trash"})
    for (const Object* const place : island.Child(group)->Children())
      clear.push_back({{place->LocalPosition().x, place->LocalPosition().z}, glm::vec2(0.45f), 0, 0, 0});
  std::set<std::string> hidden;
  for (const Model* const model : island.Child("Shrubs")->FindAllBelow<Model>())
    for (const Mesh::Group& group : model->GetMesh()->Groups())
      for (const Mesh::Vertex& vertex : group.vertices)
        for (const Floor& floor : clear)
          if (floor.DistanceTo({vertex.position.x, vertex.position.z}) == 0)
            hidden.insert(std::to_string(floor.at.x) + " " + std::to_string(floor.at.y));
  EXPECT_THAT(hidden, testing::IsEmpty());
}

TEST(Shore, CarriesWhatIsWashedUp) {
  for (const std::string& trash : TemplatesIn("Trash")) {
    const float lowest = BoundsOf(Copy(*FindTemplate("Trash/" + trash))).Min().y;
    EXPECT_LT(std::abs(lowest + 0.05f), 0.07f) << trash << " lies " << lowest << " above the ground";
  }
  World::Clear(true);
  ReleaseTemplates();
}

INSTANTIATE_TEST_SUITE_P(Islands, Land, testing::ValuesIn(TemplatesIn("Islands")),
                         [](const auto& info) { return info.param; });

}  // namespace land_test
