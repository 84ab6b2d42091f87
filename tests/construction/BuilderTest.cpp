// Doves of strangers, on the older grid.
#include "engine/base/Clock.hpp"
#include "engine/physics/Body.hpp"
#include "engine/physics/Physics.hpp"
#include "game/construction/LiveBuildings.hpp"
#include "tests/construction/DoveFixture.hpp"

namespace builder_test {

using namespace game::construction;

struct BuilderTest : DoveFixture {
  /// Two floors, a wall between them that carries an upper floor, and a fire on the second one.
  BuilderTest() {
    BuilderJson layout;
    const auto add = [&](const char* element, const Location& place, Air air) {
      layout.Sections.push_back({.Uid = "same",
                                 .Element = element,
                                 .X = place.x,
                                 .Y = place.y,
                                 .Z = place.z,
                                 .Position = {(place.x - 15) / 2.f, place.z, 0},
                                 .Orientation = air});
    };
    add("Foundation", {15, 15, 0}, Air::Ground);
    add("WoodenFoundation", {17, 15, 0}, Air::Ground);
    add("Wall", {16, 15, 0}, Air::Wall);
    add("WoodenFoundation", {15, 15, 2}, Air::Ground);
    add("Campfire", {17, 15, 0}, Air::Center);
    add("Sandcastle", {19, 15, 0}, Air::Ground);  // nobody knows it
    engine::Object& place = engine::Object::Make("Stranger's dove");
    place.SetPosition({500, 0, 0});
    EXPECT_TRUE(builder.Create(layout, place));
  }

  std::string Standing() {
    std::string names;
    for (const ConstructionInstance* each : builder.GetConstructions()) names += each->Element() + " ";
    return names;
  }
  std::string UidOf(const Location& place, Air air) { return builder.Sections().Find({place, air})->Uid; }

  game::construction::Builder& builder = Get<game::construction::Builder>();
};

TEST_F(BuilderTest, TakesAlongWhatAPieceHasHeldUp) {
  EXPECT_EQ(Standing(), "WoodenFoundation WoodenFoundation WoodenWall WoodenFoundation Campfire ");
  EXPECT_EQ(builder.GetRecommenedDistance({500, 0, 0}), 8);
  EXPECT_TRUE(builder.RemoveObject(UidOf({17, 15, 0}, Air::Ground)));
  EXPECT_EQ(Standing(), "WoodenFoundation WoodenWall WoodenFoundation ");  // the wall has another floor
  EXPECT_TRUE(builder.RemoveObject(UidOf({16, 15, 0}, Air::Wall)));
  EXPECT_EQ(Standing(), "WoodenFoundation ");
  EXPECT_FALSE(builder.RemoveObject(UidOf({15, 15, 0}, Air::Ground)));  // somebody stands on it
  EXPECT_FALSE(builder.RemoveObject("another"));
}

TEST_F(BuilderTest, APieceThatIsBrokenLeavesTheDove) {
  int hits = 0, broken = 0;
  struct Ear {
    int &hits, &broken;
    void OnDamage(bool, const std::string&, int) { ++hits; }
    void OnExperience(game::core::ExpType) { ++broken; }
  } ear{hits, broken};
  Get<game::core::Damage>().Listen(&ear, &Ear::OnDamage);
  Get<game::core::AddExpirience>().Listen(&ear, &Ear::OnExperience);

  auto& manager = Get<LiveBgManager>();
  for (ConstructionInstance* each : builder.GetConstructions()) manager.CreateBuilding(*each);
  ConstructionInstance& fire = *builder.GetConstructions().back();
  auto& life = *fire.Owner().Find<LiveBgComponent>();

  // It burns whoever stays: at once, and then after twice its time.
  engine::Object& player = engine::Object::Make("Player");
  player.SetTag("Player");
  player.SetPosition(fire.Owner().Position() + glm::vec3(0, 0.5f, 0));
  player.Add<engine::SphereCollider>();
  player.Add<engine::Body>().SetKinematic(true);
  const auto stay = [&](double seconds) {
    for (double time = 0; time < seconds; time += engine::physics::kStep) {
      engine::clock::Advance(engine::physics::kStep);
      engine::physics::Advance(engine::World::PhysicsStepCallbacks, nullptr);
    }
    return hits;
  };
  EXPECT_EQ(stay(1), 1);
  EXPECT_EQ(stay(2.5), 1);
  EXPECT_EQ(stay(1), 2);

  Get<OnLiveBgDamage>().Fire(life, life.Value().Hp - 1);
  EXPECT_EQ(builder.GetConstructions().size(), 5u);
  Get<OnLiveBgDamage>().Fire(life, 5);
  EXPECT_EQ(builder.GetConstructions().size(), 4u);
  EXPECT_EQ(broken, 1);
}

}  // namespace builder_test
