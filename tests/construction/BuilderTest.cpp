// Doves of strangers, on the older grid.
#include "game/construction/Builder.hpp"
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

}  // namespace builder_test
