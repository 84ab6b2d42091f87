/*
 * Checks where a piece may stand, where its preview goes for a given look, and which place
 * automatic building offers. Some tests ask the helper directly about a position, others move the
 * camera, show a preview and tick it before they read the result. The camera has to be placed
 * before the tick, and a preview has to be shown before BuildFromPreview. Positions follow a grid:
 * cells lie 1.5 apart, storeys 2 apart, and walls and pillars stand 0.65 from the middle of a
 * cell. Tests that do not call Load put down their own floors.
 */
#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/physics/Physics.hpp"
#include "game/construction/NewBuildFindConstructionPlace.hpp"
#include "tests/construction/DoveFixture.hpp"

namespace {

using namespace game::construction;
using enum NewConstructionTypes;

struct PreviewTest : DoveFixture {
  PreviewTest() {
    camera.SetTag("MainCamera");
    camera.Add<engine::Camera>();
  }

  // The result is dereferenced at once, so the uid has to be in the table.
  const NewConstructionsValue& Row(const std::string& uid) { return *Get<NewConstructions>().Get(uid); }
  glm::vec3 Snap(const std::string& uid, const glm::vec3& hit) {
    return Get<NewBuildPreviewHelper>().ToGrid(hit, Row(uid));
  }
  // The position is passed on without ToGrid, so callers give places that already lie on the grid
  // where the piece needs it.
  bool Fits(const std::string& uid, const glm::vec3& position, float angle = 0) {
    return Get<NewBuildPreviewHelper>().CheckPlace(position, angle, Row(uid));
  }
  /// Aims at a point from behind and above it.
  void Aim(const glm::vec3& point) {
    camera.SetPosition(point + glm::vec3(0, 1.7f, -2));
    camera.LookAt(point);
  }
  /// Shows the preview, and lets its trigger notice what stands there.
  void Preview(const std::string& uid) {
    Builder().PreviewShow(uid, false);
    // Each round moves the preview, then lets physics run for 0.02 so that its trigger can meet
    // what is there. The tick after the loop takes in what the last round found.
    for (int frame = 0; frame < 3; ++frame) {
      Get<INewBuildPreview>().Tick();
      engine::clock::Advance(0.02);
      engine::physics::Advance([] {}, [] {});
      engine::World::EndFrame();
    }
    Get<INewBuildPreview>().Tick();
  }

  /// Where the preview stands when the player looks from `eyes` to `aim`. None when it can't be built there.
  std::optional<glm::vec3> Place(const std::string& uid, const glm::vec3& eyes, const glm::vec3& aim) {
    camera.SetPosition(eyes);
    camera.LookAt(aim);
    Builder().PreviewShow(uid, false);
    // There is one tick and no physics step, unlike in Preview, so the answer rests on what a
    // single tick can tell.
    Get<INewBuildPreview>().Tick();
    const bool isRight = Builder().IsPreviewRight();
    return isRight ? std::optional(Get<INewBuildPreview>().GetPreview().Position) : std::nullopt;
  }
  /// Where automatic building turns a player who looks from `eyes` to `aim`.
  std::optional<glm::vec3> Offer(const std::string& uid, const glm::vec3& eyes, const glm::vec3& aim) {
    // Place is called for what it leaves behind, the camera's look and the shown preview. Its
    // answer is dropped, since an offer may exist where the preview itself is wrong.
    Place(uid, eyes, aim);
    return Get<NewBuildFindConstructionPlace>().GetOptimalPosition(uid);
  }
  /// Two cells by two, with walls all around. Over each cell in `ceiling` lies a floor, one storey up.
  void BuildARoom(std::initializer_list<glm::vec2> ceiling = {}) {
    // The cells are centred on 0 and 1.5, so the outer walls stand at -0.65 and at 1.5 + 0.65 =
    // 2.15. Those on the z sides are turned by 90 to run along x.
    for (const float x : {0.f, 1.5f})
      for (const float z : {0.f, 1.5f}) Build("WoodenFoundation", {x, 0, z});
    for (const float along : {0.f, 1.5f}) {
      Build("WoodenWall", {-0.65f, 0, along});
      Build("WoodenWall", {2.15f, 0, along});
      Build("WoodenWall", {along, 0, -0.65f}, 90);
      Build("WoodenWall", {along, 0, 2.15f}, 90);
    }
    // The second number of a cell is its z, so {1.5, 0} becomes a floor at (1.5, 2, 0).
    for (const glm::vec2& cell : ceiling) Build("WoodenFoundation", {cell.x, 2, cell.y});
  }

  engine::Object& camera = engine::Object::Make("Camera");
};

TEST_F(PreviewTest, SnapsToTheDove) {
  Build("WoodenFoundation", {0, 0, 0});
  // For the first row, 2.25 / 1.5 = 1.5 goes to cell 2, which is x = 3, and 0.75 / 1.5 = 0.5 goes
  // to cell 0. A pillar goes to a corner and a wall to the nearer edge, while a ladder and a fire
  // stay where the look hits. A lantern without a wall ends at the origin.
  for (const auto& [uid, hit, place] : std::initializer_list<std::tuple<const char*, glm::vec3, glm::vec3>>{
           {"WoodenFoundation", {2.25f, 0, 0.75f}, {3, 0, 0}},  // halves are rounded to the even cell
           {"Pillar", {0.7f, 0, 0.6f}, {0.65f, 0, 0.65f}},
           {"WoodenWall", {0.6f, 0, 0.1f}, {0.65f, 0, 0}},
           {"WoodenWall", {0.1f, 0, -0.6f}, {0, 0, -0.65f}},
           {"WoodenLadder", {0.1f, 0, 0.1f}, {0.1f, 0, 0.1f}},
           {"Campfire", {0.1f, 0, 0.1f}, {0.1f, 0, 0.1f}},
           {"Lantern", {1, 2, 3}, {0, 0, 0}}})
    EXPECT_EQ(Snap(uid, hit), place) << uid << " " << hit.x;
  EXPECT_EQ(Get<NewBuildPreviewHelper>().GetBuilderForWall().AngleAt({0, 0, -0.65f}), 90);
}

TEST_F(PreviewTest, KnowsWhatStandsThere) {
  // The using-declaration opens the two static checks to this test without a change to the class.
  struct Helper : NewBuildHelperForOrdinary {
    using AbstractBuildHelper::IsCollide, AbstractBuildHelper::IsCollideWithLayer2;
  };
  engine::Object& thing = engine::Object::Make("Thing");
  thing.Add<engine::BoxCollider>();  // a cube of a metre
  thing.SetLayer(engine::LayerNumber("Wall"));
  thing.SetPosition({0, 3.5f, 0});
  const glm::vec3 size(1);
  const auto isMet = [&](const glm::vec3& place, const char* layer) {
    return Helper::IsCollideWithLayer2(place, size, layer);
  };
  EXPECT_TRUE(isMet({0, 1.5f, 0}, "Wall"));  // the search goes up by the height of `size`
  EXPECT_FALSE(isMet({0, 0.5f, 0}, "Wall"));
  EXPECT_FALSE(isMet({0, 1.5f, 0}, "Island"));
  EXPECT_TRUE(Helper::IsCollide({0, 0.5f, 0}, size));
  EXPECT_FALSE(Helper::IsCollide({2, 0.5f, 0}, size));
  // The same collider on the same layer is passed over once it has this name, so the search goes
  // by name as well.
  thing.SetName("Headboard");
  EXPECT_FALSE(isMet({0, 1.5f, 0}, "Wall"));
}

TEST_F(PreviewTest, FloorsGrowBesideFloors) {
  Build("WoodenFoundation", {0, 0, 0});
  Build("WoodenHalfFloor", {-1.5f, 0, 0}, 180);  // the half floor's full edges are on the left and ahead
  Build("WoodenLadder", {0, 0, 1.5f});
  // A new floor needs a full edge beside it: (1.5, 0, 0) touches the first floor, while (3, 0, 0)
  // would leave a gap. (-3, 0, 0) meets the full left edge of the half floor, but (-1.5, 0, -1.5)
  // meets its open side.
  for (const auto& [uid, place, fits] : std::initializer_list<std::tuple<const char*, glm::vec3, bool>>{
           {"WoodenFoundation", {1.5f, 0, 0}, true},
           {"WoodenFoundation", {3, 0, 0}, false},
           {"WoodenFoundation", {0, 0, 0}, false},
           {"WoodenFoundation", {-3, 0, 0}, true},
           {"WoodenFoundation", {-1.5f, 0, -1.5f}, false},
           {"WoodenFoundation", {0, 2, 0}, false},  // nothing carries a floor there
           {"Jetty", {1.5f, 0, 0}, true},
           {"Jetty", {0, 2, 0}, false},
           {"WoodenHalfFloor", {1.5f, 0, 0}, true},
           {"WoodenHalfFloor", {0, 0, 0}, false}})
    EXPECT_EQ(Fits(uid, place), fits) << uid << " " << place.x << " " << place.y << " " << place.z;

  // This is a reference to the builder's own list, which a check of a half floor fills anew, so it
  // is read right after each Fits.
  const auto& angles = Get<NewBuildPreviewHelper>().GetBuilderForFloorHalf().Angles;
  EXPECT_TRUE(Fits("WoodenHalfFloor", {1.5f, 0, 0}));
  EXPECT_THAT(angles, testing::ElementsAre(90, 180));
  EXPECT_TRUE(Fits("WoodenHalfFloor", {-1.5f, 0, 0}));
  EXPECT_THAT(angles, testing::ElementsAre(0));  // only this angle fills the free half
}

TEST_F(PreviewTest, ShowsWhereAConstructionMayStand) {
  Builder().Load(false);
  auto& preview = Get<INewBuildPreview>();
  Aim({1.5f, 0, 1.5f});
  Preview("Campfire");
  EXPECT_TRUE(Builder().IsPreviewRight());
  Builder().BuildFromPreview(nullptr);
  EXPECT_TRUE(Dove().IsBuild("Campfire"));
  Preview("LotteryBox");
  EXPECT_FALSE(Builder().IsPreviewRight());  // the fire is in the way
  Aim({3, 0, 3.4f});
  Preview("LotteryBox");
  EXPECT_TRUE(Builder().IsPreviewRight());
  // The aim was at 3.4, so the box has been drawn back from the edge of the floor.
  EXPECT_LT(preview.GetPreview().Position.z, 3.31f);  // no half of the box is over the water

  // 4.6 / 1.5 is a little over 3, so the floor snaps to the third cell, at z = 4.5.
  Aim({3, 0, 4.6f});
  Preview("WoodenFoundation");
  EXPECT_TRUE(Builder().IsPreviewRight());
  EXPECT_EQ(preview.GetPreview().Position, glm::vec3(3, 0, 4.5f));
  camera.SetPosition({3, 2.5f, 2.6f});  // the player stands on a chest, not on the next storey
  camera.LookAt({3, 0, 4.6f});
  Preview("WoodenFoundation");
  EXPECT_EQ(preview.GetPreview().Position, glm::vec3(3, 0, 4.5f));
  preview.Rotate();
  EXPECT_EQ(preview.GetPreview().Angle.y, 90);
  camera.SetPosition({3, 1.5f, -5});
  camera.LookAt({3, 0, 4.6f});
  preview.Tick();
  EXPECT_FALSE(Builder().IsPreviewRight());  // too far away
  // With true as the second argument the preview is not right, though the same place was right
  // with false.
  Builder().PreviewShow("WoodenFoundation", true);
  Aim({3, 0, 4.6f});
  preview.Tick();
  EXPECT_FALSE(Builder().IsPreviewRight());
  Builder().PreviewHide();
  // One fire was added to the nine loaded pieces. Showing, turning and hiding the other previews
  // has built nothing.
  EXPECT_EQ(Dove().GetAll().size(), 10u);
}

TEST_F(PreviewTest, BuildsAHouse) {
  Builder().Load(false);
  // The camera is aimed before the preview ticks, and the record handed back is the last in the
  // list, the piece just built.
  const auto put = [&](const char* uid, const glm::vec3& at) {
    Aim(at);
    Preview(uid);
    EXPECT_TRUE(Builder().IsPreviewRight()) << uid;
    Builder().BuildFromPreview(nullptr);
    return Get<NewBuildData>().GetAll().back();
  };
  // 3.6 is nearest to the far edge of the cell at z = 3, so the wall goes to 3.65 and is turned to
  // run along x. The next wall, on an x edge, gets its 3.65 in the other coordinate.
  EXPECT_EQ(put("WoodenWall", {0, 0, 3.6f})->Angle.y, 90);
  EXPECT_EQ(put("WoodenWall", {3.6f, 0, 3})->Position, glm::vec3(3.65f, 0, 3));
  put("Pillar", {0.6f, 0, 2.4f});
  EXPECT_LT(put("Lantern", {0, 0, 3.4f})->Position.z, 3.65f);  // on the side of the wall that the player sees
  // Now a floor one storey up, on what stands below.
  camera.SetPosition({0, 1.2f, 1});
  // The eye is below the upper storey and looks up to it, which is how a floor at height 2 is
  // asked for.
  camera.LookAt({0, 2, 3});
  Preview("WoodenFoundation");
  EXPECT_TRUE(Builder().IsPreviewRight());
  EXPECT_EQ(Get<INewBuildPreview>().GetPreview().Position, glm::vec3(0, 2, 3));
}

TEST_F(PreviewTest, ALadderInACornerKeepsOffTheWalls) {
  // The cell at the origin has no ceiling, which leaves a hole for the ladder to lead through.
  BuildARoom({{1.5f, 0}, {0, 1.5f}, {1.5f, 1.5f}});
  // Aims on both sides of the corner cell's middle give x = 0.75, the border with the cell at 1.5
  // and so the edge of the floor above it.
  for (const float x : {-0.4f, 0.4f})
    EXPECT_EQ(Place("WoodenLadder", {1.2f, 1.7f, 1.2f}, {x, 0, 0}), glm::vec3(0.75f, 0, 0)) << x;
}

TEST_F(PreviewTest, ALadderLeadsToTheEdgeOfTheFloorAbove) {
  Builder().Load(false);
  Build("WoodenWall", {0, 0, 3.65f}, 90);
  const int floor = Build("WoodenFoundation", {0, 2, 3});
  Aim({0, 0, 1.6f});
  Preview("WoodenLadder");
  Get<INewBuildPreview>().Rotate();
  Preview("WoodenLadder");
  // The floor above is centred on 3 and begins at 3 - 0.75 = 2.25. Two aims fall short of that
  // edge and one lies beyond it, yet the ladder goes to the edge each time.
  for (const float z : {1.6f, 2.1f, 2.9f}) {
    Aim({0, 0, z});
    Preview("WoodenLadder");
    EXPECT_EQ(Get<INewBuildPreview>().GetPreview().Position, glm::vec3(0, 0, 2.25f))
        << "the edge beside " << z;
  }
  EXPECT_TRUE(Builder().IsPreviewRight());

  // Now the ladder is built before the floor above.
  Get<NewBuildData>().RemoveAndSave(floor);
  Builder().BuildFromPreview(nullptr);
  // 0.85 is 1.5 - 0.65, a corner of the cell at z = 1.5, so the pillar can carry a floor in that
  // cell.
  Build("Pillar", {0.65f, 0, 0.85f});
  camera.SetPosition({0, 1.2f, 1});
  camera.LookAt({0, 2, 3});
  Preview("WoodenFoundation");
  EXPECT_EQ(Get<INewBuildPreview>().GetPreview().Position, glm::vec3(0, 2, 3));
  EXPECT_TRUE(Builder().IsPreviewRight());
  // This cell is free to take as long as the one at z = 3 is empty. Once that one is built, the
  // ladder comes up through this cell, and the same question gets a no.
  EXPECT_TRUE(Fits("WoodenFoundation", {0, 2, 1.5f}));
  Build("WoodenFoundation", {0, 2, 3});
  for (const char* uid : {"WoodenFoundation", "WoodenHalfFloor"})
    EXPECT_FALSE(Fits(uid, {0, 2, 1.5f})) << uid << " would close the way up";
}

TEST_F(PreviewTest, FindsWhatIsMeant) {
  Builder().Load(false);
  auto& preview = Get<INewBuildPreview>();
  // The aim is on the floor at z = 3, which is taken, so the preview has to move on by one cell.
  Aim({3, 0, 3.2f});
  for (const char* uid : {"WoodenFoundation", "WoodenHalfFloor"}) {
    Preview(uid);
    EXPECT_EQ(preview.GetPreview().Position, glm::vec3(3, 0, 4.5f)) << uid;  // the free cell beside the floor
    EXPECT_TRUE(Builder().IsPreviewRight()) << uid;
  }

  Build("WoodenWall", {0, 0, 3.65f}, 90);
  Build("WoodenFoundation", {0, 2, 3});
  // The look is level and goes through the wall at 3.65 towards 9, so nothing but the wall itself
  // can stop the preview.
  camera.SetPosition({0, 1.7f, 1});
  camera.LookAt({0, 1.7f, 9});
  Preview("Campfire");
  EXPECT_NEAR(preview.GetPreview().Position.z, 3.06f, 0.02f);  // before the wall, not behind it
  EXPECT_EQ(preview.GetPreview().Angle.y, 180);                // the front of the fire to the player
  EXPECT_TRUE(Builder().IsPreviewRight());
  Preview("Chandelier");
  EXPECT_TRUE(Builder().IsPreviewRight()) << "there is room below the ceiling";

  // This floor makes room for a wall farther off. The preview still stays on the wall that is
  // seen, although that place is taken.
  Build("WoodenFoundation", {0, 0, 4.5f});
  Preview("WoodenWall");
  EXPECT_EQ(preview.GetPreview().Position, glm::vec3(0, 0, 3.65f)) << "none is built behind one, unseen";
  camera.LookAt({0, 2, 3.65f});
  Preview("Lantern");
  // The look goes up to 2, but the lantern hangs at its own height.
  EXPECT_NEAR(preview.GetPreview().Position.y, 1.25f, 0.01f);
  EXPECT_LT(preview.GetPreview().Position.z, 3.65f) << "on the side that is seen";
}

TEST_F(PreviewTest, KnowsAnyPlaceWhereverThePreviewIs) {
  for (const float x : {0.f, 1.5f, 3.f}) Build("WoodenFoundation", {x, 0, 0});
  Build("Figurehead", {3, 0, 0});
  for (const float x : {0.f, 3.f}) {
    // The preview stands once on the free floor and once on the one with the figurehead. Both
    // answers below have to be the same in each round, because they depend on the place asked
    // about and not on the preview.
    Place("SmallChest", {0, 1.5f, -2}, {x, 0, 0});
    EXPECT_TRUE(Fits("SmallChest", {0, 0, 0}));
    EXPECT_FALSE(Fits("SmallChest", {3, 0, 0}));
  }
}

TEST_F(PreviewTest, ThingsAreInNobodysWayAboveAndBelowTheirStorey) {
  // The cell at (1.5, 1.5) is left open above, so that a ceiling piece can still be asked for
  // there.
  BuildARoom({{0, 0}, {1.5f, 0}, {0, 1.5f}});
  for (const char* uid : {"Radar", "Greenhouse", "Canopy", "Figurehead", "ChristmasTreeStation"}) {
    const auto place = Place(uid, {1.2f, 1.53f, 1.8f}, {0, 0, 0});
    ASSERT_TRUE(place) << uid << " fits below a ceiling";
    const int thing = Build(uid, *place);
    Builder().PreviewShow("WoodenWall", false);
    Snap("WoodenWall", {0, 2, 0});
    // The wall would stand on the upper floor over the thing, so what is below that floor may not
    // count against it.
    EXPECT_TRUE(Fits("WoodenWall", {0, 2, 0.65f})) << uid;
    Builder().PreviewShow("WoodenFoundation", false);
    EXPECT_TRUE(Fits("WoodenFoundation", {1.5f, 2, 1.5f})) << uid;
    // The thing has to be gone before the next one is tried at the same aim, and so the frame is
    // ended after it.
    Get<INewBuild>().Destroy(thing);
    engine::World::EndFrame();
  }
}

TEST_F(PreviewTest, NothingStandsOnTheEmptyHalfOfACell) {
  Build("WoodenFoundation", {0, 0, 0});
  Build("WoodenHalfFloor", {1.5f, 0, 0}, 90);  // the full corner is on the left and behind
  Builder().PreviewShow("FlowerPot", false);
  // In these rows the offsets from the cell's middle (1.5, 0) decide by their sum. (1.2, -0.3)
  // gives -0.6, on the full half, while (1.2, 0.5) gives 0.2, over the empty one.
  for (const auto& [x, z, fits] :
       {std::tuple(1.2f, -0.3f, true), {1.8f, 0.3f, false}, {0.8f, 0.3f, true}, {1.2f, 0.5f, false}})
    EXPECT_EQ(Fits("FlowerPot", {x, 0, z}), fits) << x << " " << z;
}

TEST_F(PreviewTest, OfWhatFloatsOnlyAJettyCarriesThings) {
  Build("WoodenFoundation", {0, 0, 0});
  auto& pieces = Get<NewBuildData>();
  for (const NewConstructionsValue& kind : Get<NewConstructions>().List) {
    if (kind.Type != InWater) continue;
    // The record goes straight into the data, so each kind from the table can lie beside the floor
    // whether or not a player could build it there.
    pieces.AddAndSave(
        std::make_shared<NewBuildValue>(NewBuildValue{.Uid = kind.Uid, .Position = {1.5f, 0, 0}}));
    for (const char* const thing : {"Campfire", "WoodenLadder"}) {
      Builder().PreviewShow(thing, false);
      // 0.75 is the seam between the floor and the floating piece, 1.5 the middle of that piece.
      // Even half on a real floor a thing needs the other half carried.
      for (const float x : {0.75f, 1.5f})
        EXPECT_EQ(Fits(thing, {x, 0, 0}), kind.Uid == "Jetty") << thing << " at " << x << " on " << kind.Uid;
    }
    // Each kind is taken out again before the next, so that they are tried one at a time.
    pieces.RemoveAndSave(0);
  }
}

TEST_F(PreviewTest, WallsAndCeilingsHideWhatIsBehind) {
  BuildARoom();
  const glm::vec3 inside(0.2f, 1.53f, 0.2f), outside(0, 1.53f, 5);
  // The limits are the walls' -0.65 and 2.15 with 0.05 to spare. Having no place counts as not
  // inside, and the height is left to the caller.
  const auto isInside = [](const std::optional<glm::vec3>& place) {
    return place && place->x > -0.7f && place->x < 2.2f && place->z > -0.7f && place->z < 2.2f;
  };
  // The aims reach from well below the storey at 2 to above it, and each has to give a piece at
  // exactly that height.
  for (const float height : {1.6f, 1.8f, 1.95f, 2.5f}) {
    const auto ceiling = Place("WoodenFoundation", inside, {1.5f, height, 2.15f});
    EXPECT_TRUE(isInside(ceiling) && ceiling->y == 2) << "the first piece of a ceiling, " << height;
  }
  EXPECT_FALSE(Place("WoodenFoundation", inside, {1.5f, 0.5f, 2.15f})) << "on the water behind the wall";
  EXPECT_FALSE(Place("Jetty", inside, {1.5f, 1.4f, 2.15f}));
  EXPECT_TRUE(Place("Jetty", outside, {0, 0, 3}));
  EXPECT_EQ(Place("WoodenFoundation", outside, {0, 1.95f, 2.15f}), glm::vec3(0, 2, 1.5f))
      << "roofs the house";

  // A chest stays inside, however near to the wall the player aims.
  for (const float z : {1.2f, 1.9f, 2.05f, 2.3f}) {
    // The last aim, 2.3, is already behind the wall at 2.15.
    const auto chest = Place("SmallChest", {1, 1.53f, 0}, {1, 0, z});
    EXPECT_TRUE(isInside(chest)) << z;
  }
  for (const float x : {0.f, 1.5f})
    for (const float z : {0.f, 1.5f}) Build("WoodenFoundation", {x, 2, z});
  // This floor outside the house would offer neighbouring cells, so the refusal below shows that
  // the walls hide them.
  Build("WoodenFoundation", {0, 0, 3});
  EXPECT_FALSE(Place("WoodenFoundation", inside, {1.5f, 1.9f, 2.15f})) << "all of the ceiling is there";
  const auto wall = Place("WoodenWall", inside, {0.2f, 2.5f, 1});
  // Having no place is accepted as well. What may not happen is a wall at height 2, above the
  // closed ceiling.
  EXPECT_TRUE(!wall || wall->y == 0) << "nobody sees the storey above";
}

TEST_F(PreviewTest, OneBuildsAroundAPillar) {
  BuildARoom();
  // The pillar is on the straight line from the eyes to the middle of the far cell, so both looks
  // below run into it.
  Build("Pillar", {0.85f, 0, 0.85f});
  const glm::vec3 eyes(0, 1.53f, 0);
  EXPECT_EQ(Place("WoodenFoundation", eyes, {1.5f, 1.9f, 1.5f}), glm::vec3(1.5f, 2, 1.5f));
  const auto chest = Place("SmallChest", eyes, {1.5f, 0, 1.5f});
  ASSERT_TRUE(chest);
  // With the smaller of the two above 1.2, the chest is beyond the pillar at 0.85 in both
  // directions.
  EXPECT_GT(std::min(chest->x, chest->z), 1.2f);
}

TEST_F(PreviewTest, NothingLeansOnWhatIsGone) {
  Build("WoodenFoundation", {0, 0, 0});
  const int floor = Build("WoodenFoundation", {3, 0, 0}), wall = Build("WoodenWall", {3.65f, 0, 0});
  // Only x matters here. Near the far floor the pieces snap past 3, and without it they fall back
  // to the floor at the origin, below 1.
  const auto snapped = [this](const char* uid) { return Snap(uid, {3.6f, 0, 0}).x; };
  for (const char* const uid : {"WoodenWall", "Pillar", "Lantern"}) EXPECT_GT(snapped(uid), 3) << uid;
  // The wall goes first, since it stands on that floor, and the frame ends before the builders are
  // asked again.
  for (const int gone : {wall, floor}) Get<INewBuild>().Destroy(gone);
  engine::World::EndFrame();
  for (const char* const uid : {"WoodenWall", "Pillar", "Lantern"}) EXPECT_LT(snapped(uid), 1) << uid;
}

TEST_F(PreviewTest, FindsFloorsInReach) {
  // The row covers z from 0 to 9. From a height of 1.7 the last floor is about 9.2 away, but cells
  // beside the row are nearer: (1.5, 0, 7.5) is about 7.8 away.
  for (int row = 0; row < 7; ++row) Build("WoodenFoundation", {0, 0, 1.5f * static_cast<float>(row)});
  const auto place =
      Offer("WoodenFoundation", {0, 1.7f, 0}, {0, 0, 10.5f});  // the end of the row is out of reach
  ASSERT_TRUE(place);
  EXPECT_LE(glm::distance(*place, camera.Position()), 9);
  EXPECT_GT(place->z, 6);
}

TEST_F(PreviewTest, FindsNoPlaceUnderThePlayersFeet) {
  for (const float x : {0.f, 1.5f, 3.f}) Build("WoodenFoundation", {x, 0, 0});
  // He looks out ahead, past the row, and is given the far floor and not the one he stands on.
  EXPECT_EQ(Offer("Campfire", {0.1f, 1.7f, 0}, {0.1f, 1.8f, 50}), glm::vec3(3, 0, 0));
}

TEST_F(PreviewTest, GoesOnWithAWallInsideTheHouse) {
  for (const float x : {0.f, 1.5f, 3.f})
    for (const float z : {0.f, 1.5f}) Build("WoodenFoundation", {x, 0, z});
  const auto findFrom = [this](const glm::vec3& aim) {
    return Offer("WoodenWall", aim + glm::vec3(0, 1.7f, -2), aim);
  };
  // 0.7 belongs to the cell at z = 0, so both walls lie on its far edge at 0.65, one in the column
  // at 1.5 and one at 3.
  const glm::vec3 inner = Snap("WoodenWall", {1.5f, 0, 0.7f}), beside = Snap("WoodenWall", {3, 0, 0.7f});
  EXPECT_NE(findFrom(inner), inner);  // the first walls are offered around the dove
  // With one wall inside, the line goes on: the offer is its neighbour, both from the wall itself
  // and from the neighbour's own place.
  Build("WoodenWall", inner, 90);
  EXPECT_EQ(findFrom(inner), beside);
  EXPECT_EQ(findFrom(beside), beside);
}

TEST_F(PreviewTest, OffersOnlyWhatFitsAndCanBeSeen) {
  BuildARoom();
  const glm::vec3 eyes(0.2f, 1.53f, 0.2f), corner(1.5f, 0, 1.5f);
  // The limit of 1.45 around the middle at 0.75 gives -0.7 to 2.2. It holds for the height too, so
  // a place on the storey at 2 is refused.
  const auto isInside = [](const glm::vec3& place) {
    return glm::all(glm::lessThan(glm::abs(place - glm::vec3(0.75f, 0, 0.75f)), glm::vec3(1.45f)));
  };
  for (const auto& [uid, number] : {std::pair("SmallChest", 1), {"Pillar", 3}, {"Lantern", 3}})
    for (int count = 0; count < number; ++count) {
      const auto place = Offer(uid, eyes, corner);
      ASSERT_TRUE(place) << uid << count;
      EXPECT_TRUE(isInside(*place)) << uid << place->x << " " << place->z;
      // The player is turned to the offered place, so a look straight at it has to give a right
      // preview. That preview is also what gets built next, and the following offer has to do
      // without this place.
      ASSERT_TRUE(Place(uid, eyes, *place)) << uid << count << " is stuck";
      Builder().BuildFromPreview(nullptr);
    }
  for (const char* uid : {"Jetty", "WoodenHalfFloor"}) EXPECT_FALSE(Offer(uid, eyes, corner)) << uid;
}

TEST_F(PreviewTest, GoesOnWithAnOuterWall) {
  for (const float x : {0.f, 1.5f})
    for (const float z : {0.f, 1.5f, 3.f}) Build("WoodenFoundation", {x, 0, z});
  Build("WoodenWall", {2.15f, 0, 0});
  Build("WoodenWall", {0, 0, 3.65f}, 90);
  const glm::vec3 eyes(0.5f, 1.53f, 1);
  // A look at a wall that is there gives the next cell along the same side: z goes from 0 to 1.5
  // here, and x does so in the line below.
  EXPECT_EQ(Offer("WoodenWall", eyes, {2.15f, 0, 0}), glm::vec3(2.15f, 0, 1.5f));
  EXPECT_EQ(Offer("WoodenWall", eyes, {0, 0, 3.65f}), glm::vec3(1.5f, 0, 3.65f));
}

TEST_F(PreviewTest, OffersWhatIsAheadOfALevelLook) {
  BuildARoom();
  const glm::vec3 eyes(0.2f, 1.53f, 0.2f), wall(1.5f, 1.53f, 2.15f);
  EXPECT_EQ(Offer("WoodenFoundation", eyes, wall), glm::vec3(1.5f, 2, 1.5f))
      << "the first piece of a ceiling";
  for (const char* uid : {"SmallChest", "Lantern", "Pillar"}) {
    // The place already fits where he looks, so the offer has to be the very same and not merely
    // some good place.
    const auto shown = Place(uid, eyes, wall);
    ASSERT_TRUE(shown) << uid;
    EXPECT_EQ(Offer(uid, eyes, wall), shown) << uid << " fits where he looks";
  }

  // Two floors lie apart from the house with a wall on one of them. A level look at that wall has
  // to give its neighbour, at x = 1.5.
  Build("WoodenFoundation", {0, 0, 6});
  Build("WoodenFoundation", {1.5f, 0, 6});
  Build("WoodenWall", {0, 0, 6.65f}, 90);
  EXPECT_EQ(Offer("WoodenWall", {0, 1.53f, 5.5f}, {0, 1.53f, 6.65f}), glm::vec3(1.5f, 0, 6.65f));
}

TEST_F(PreviewTest, FindsRoomBetweenOtherThings) {
  for (const float x : {0.f, 1.5f, 3.f})
    for (const float z : {0.f, 1.5f, 3.f}) {
      Build("WoodenFoundation", {x, 0, z});
      Build("FlowerPot", {x, 0, z});
    }
  const glm::vec3 eyes(0, 1.53f, -0.6f), pot(1.5f, 0, 1.5f);
  // A look straight at a pot finds no room, which makes the offer below come from a search around
  // it.
  ASSERT_FALSE(Place("SmallChest", eyes, pot));
  const auto place = Offer("SmallChest", eyes, pot);
  ASSERT_TRUE(place);
  // The offer counts only if a look at it gives a right preview.
  EXPECT_TRUE(Place("SmallChest", eyes, *place));
}

TEST_F(PreviewTest, FindsAPlaceForEveryType) {
  Builder().Load(true);
  Aim({1.5f, 0, 1.5f});
  for (const char* uid :
       {"WoodenFoundation", "WoodenHalfFloor", "Jetty", "WoodenWall", "Pillar", "Campfire", "WoodenLadder"}) {
    Preview(uid);
    const auto place = Get<NewBuildFindConstructionPlace>().GetOptimalPosition(uid);
    ASSERT_TRUE(place) << uid;
    EXPECT_TRUE(Fits(uid, *place)) << uid << " " << place->x << " " << place->z;
  }
  EXPECT_FALSE(Get<NewBuildFindConstructionPlace>().GetOptimalPosition("Lantern"));  // there is no wall

  Get<FindConstructionPlace>().Fire("Pillar");
  EXPECT_FALSE(Get<ILookAt>().IsLookNow()) << "there is a mouse";
  auto& mode = Get<ChangeModeBuilder>();
  // In automatic mode the same signal starts to turn the player, and the turn is over once the two
  // steps of 0.2 have passed.
  mode.SetAutoModeEnable(true);
  Get<FindConstructionPlace>().Fire("Pillar");
  EXPECT_TRUE(Get<ILookAt>().IsLookNow());
  engine::clock::Advance(0.2);
  engine::clock::Advance(0.2);
  EXPECT_FALSE(Get<ILookAt>().IsLookNow());
  mode.SetAutoModeEnable(false);
  Get<FindConstructionPlace>().Fire("Pillar");
  EXPECT_FALSE(Get<ILookAt>().IsLookNow());
}

}  // namespace
