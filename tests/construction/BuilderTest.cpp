// Strangers' doves: how their pieces come, change and go, and the grid on which they stand.
#include "game/construction/BuilderHelper.hpp"
#include "game/construction/PreviewFactory.hpp"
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
                                 .Position = {(place.x - 15) * 0.75f, place.z, 0},
                                 .Orientation = air});
    };
    add("Foundation", {15, 15, 0}, Air::Ground);
    add("WoodenFoundation", {17, 15, 0}, Air::Ground);
    add("Wall", {16, 15, 0}, Air::Wall);
    add("WoodenFoundation", {15, 15, 2}, Air::Ground);
    add("Campfire", {17, 15, 0}, Air::Center);
    add("Sandcastle", {19, 15, 0}, Air::Ground);  // an unknown construction
    engine::Object& place = engine::Object::Make("Stranger's dove");
    place.SetPosition({500, 0, 0});
    EXPECT_TRUE(builder.Create(layout, place));
  }

  std::string Standing() {
    std::string names;
    for (const ConstructionInstance* each : builder.GetConstructions()) names += each->Element() + " ";
    return names;
  }
  ConstructionInstance* Add(const char* uid, const glm::vec3& position) {
    return builder.Create(*Get<Constructions>().Find(uid), position, 0);
  }
  std::string UidOf(const Location& place, Air air) { return builder.Sections().Find({place, air})->Uid; }

  game::construction::Builder& builder = Get<game::construction::Builder>();
};

TEST_F(BuilderTest, TakesAlongWhatAPieceHasHeldUp) {
  EXPECT_EQ(Standing(), "WoodenFoundation WoodenFoundation WoodenWall WoodenFoundation Campfire ");
  EXPECT_EQ(builder.GetRecommenedDistance({500, 0, 0}), 8);
  EXPECT_TRUE(builder.RemoveObject(UidOf({17, 15, 0}, Air::Ground)));
  EXPECT_FALSE(builder.RemoveObject(UidOf({15, 15, 0}, Air::Ground)));  // the last floor on the water stays
  EXPECT_EQ(Standing(), "WoodenFoundation WoodenWall WoodenFoundation ");  // it carries the wall, too
  EXPECT_TRUE(builder.RemoveObject(UidOf({16, 15, 0}, Air::Wall)));
  EXPECT_EQ(Standing(), "WoodenFoundation ");
  EXPECT_FALSE(builder.RemoveObject("another"));
}

TEST_F(BuilderTest, GrowsWhereThereIsRoom) {
  struct Ear {
    std::string heard;
    void Hear(engine::Object&, const NewBuildValue& built) { heard += built.Uid + " "; }
  } ear;
  Get<BuildNow>().Listen(&ear, &Ear::Hear);
  EXPECT_FALSE(Add("ThatchFoundation", {0, 0, 0}));
  EXPECT_FALSE(Add("Lantern", {0, 0, 0.75f}));  // there is no wall for the lantern
  const ConstructionInstance* const floor = Add("ThatchFoundation", {0, 0, 1.5f});
  ASSERT_TRUE(floor);
  EXPECT_EQ(floor->Owner().Position(), glm::vec3(500, 0, 1.5f));
  EXPECT_FALSE(builder.HasChilds(*floor));
  const ConstructionInstance& wall = *builder.GetFirst("Wall");
  EXPECT_FALSE(builder.HasOnWall(wall));
  EXPECT_TRUE(Add("Lantern", {0.75f, 0, 0}));
  EXPECT_TRUE(builder.HasOnWall(wall));
  EXPECT_FALSE(Add("Flag", {0.75f, 0, 0}));  // a wall carries one thing
  EXPECT_EQ(ear.heard, "ThatchFoundation Lantern ");
  engine::AnySignal::Forget(&ear, sizeof ear);

  EXPECT_EQ(builder.CountBuildByFilter("foundation"), 4);
  EXPECT_TRUE(builder.IsBuild("WoodenFoundation", 3));
  EXPECT_FALSE(builder.IsBuild("WoodenFoundation", 4));
  EXPECT_EQ(builder.GetDoveLengthByCoordX(), 2);
  EXPECT_EQ(builder.GetFreeSectionAir(Air::Ground, Air::Center), glm::vec3(500, 0, 0));
  EXPECT_EQ(builder.GetFreeSectionAir(Air::Pillar, Air::Ground), glm::vec3(500, 3, 0));  // there is no pillar
}

TEST_F(BuilderTest, LosesWhatWasOnlyForASeason) {
  Add("HalloweenPumpkin", {0, 0, 0});
  builder.RemoveUnnecessaryBuilding();
  EXPECT_FALSE(builder.IsBuild("HalloweenPumpkin"));
  EXPECT_TRUE(builder.IsBuild("Campfire"));
}

TEST_F(BuilderTest, ShowsTheNextLevelIfThereIsOne) {
  engine::files::LayOver(folder.Get());
  engine::files::Write(folder / "resources/Construction/Campfire.1.json",
                       R"({"children": [{"name": "Next"}]})");
  const std::string fire = UidOf({17, 15, 0}, Air::Center);
  for (int time = 0; time < 2; ++time) builder.ChangeView(fire);
  engine::World::EndFrame();
  ASSERT_TRUE(builder.Find(fire));
  EXPECT_TRUE(builder.Find(fire)->Owner().Child("Next"));
  EXPECT_EQ(builder.Find(fire)->Section->Level, 1);
  EXPECT_EQ(builder.Find(fire)->Owner().Position(), glm::vec3(501.5f, 0, 0));
}

TEST_F(BuilderTest, PreviewsStayUntilBuildingEnds) {
  const auto preview = [this](const char* uid) {
    return Get<PreviewFactory>().Get(*Get<Constructions>().Find(uid));
  };
  engine::Object* const wall = preview("WoodenWall");
  ASSERT_TRUE(wall);
  EXPECT_NE(preview("Pillar"), wall);
  EXPECT_EQ(preview("WoodenWall"), wall);
  EXPECT_TRUE(wall->IsActive());
  Builder().PreviewHide();
  EXPECT_FALSE(wall->IsActive());
}

TEST_F(BuilderTest, EachPointOfTheGridHasItsPlace) {
  auto& grid = Get<Coordinates>();
  for (const auto& [position, place] : std::initializer_list<std::pair<glm::vec3, Location>>{
           {{0, 0, 0}, {15, 15, 0}},
           {{0.75f, 1, 1.5f}, {16, 17, 1}},
           {{0.375f, 2, 0}, {15, 15, 2}},  // halves are rounded to the even number
           {{1.125f, 0, 0}, {17, 15, 0}},
           {{0, 0, -0.01f}, {15, 14, 0}}})
    EXPECT_EQ(grid.ToGrid(position), place) << position.x << " " << position.z;
  EXPECT_EQ(grid.ToWorld({16, 17, 2}), glm::vec3(0.75f, 2, 1.5f));
  EXPECT_EQ(grid.ToPosition({0.8f, 1.2f, 0.3f}, 0.5f), glm::vec3(0.75f, 1, 0));
  EXPECT_EQ(grid.Ceil({0.8f, 1.2f, 0.3f}), glm::vec3(1.5f, 2, 0));
  std::string angles;
  for (int turn = 0; turn < 3; ++turn) {
    for (const Location& place : {Location(15, 15, 0), {15, 16, 0}, {16, 15, 0}})
      angles += std::to_string(int(grid.Orientation(place))) + " ";
    Get<RotateBuilding>().Fire();
  }
  EXPECT_EQ(angles, "0 90 0 90 270 180 180 90 0 ");
}

}  // namespace builder_test
