#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/scene/Layers.hpp"
#include "game/construction/BuilderHelper.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "tests/construction/DoveFixture.hpp"

namespace {

using namespace game::construction;
using enum NewConstructionTypes;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

constexpr const char* kOrdinary = "save.data.list.new.build.ordinary_build";
constexpr const char* kSandbox = "save.data.list.new.build.sandbox_build";

struct DoveTest : DoveFixture {};

TEST_F(DoveTest, BeginsWithNineFloorsAndIsKept) {
  Builder().Load(true);
  EXPECT_EQ(Dove().GetWater().size(), 9u);
  EXPECT_TRUE(Dove().IsBuild("ThatchFoundation", 9));
  EXPECT_FALSE(Dove().IsBuild("ThatchFoundation", 10));
  const NewBuildRecord box = Get<NewBuildData>().Get({3, 0, 3}, Ordinary);
  const NewBuildRecord board = Get<NewBuildData>().Get({0, 0, 0}, Ordinary);
  ASSERT_TRUE(box && board);
  EXPECT_EQ(box->Uid + board->Uid, "LotteryBoxLeadersBoard");
  EXPECT_EQ(Dove().GetFreeWaterConstructions().size(), 7u);

  const std::string unique = box->Unique;
  EXPECT_EQ(unique.size(), 36u);
  const auto uidOf = [&](const NewBuildRecord& value) {
    const engine::Object* const object = Dove().Get(value->InstanceId)->Object;
    EXPECT_EQ(engine::LayerName(object->Layer()), "Station");
    return object->Find<game::stations::UIStationComponent>()->Uid;
  };
  EXPECT_EQ(uidOf(box), "." + unique);
  EnterScene();
  Builder().Load(true);
  EXPECT_EQ(Dove().GetAll().size(), 11u);
  EXPECT_EQ(uidOf(Get<NewBuildData>().Get({3, 0, 3}, Ordinary)), "." + unique);

  EnterScene();
  Builder().Load(false);
  EXPECT_EQ(Dove().GetAll().size(), 9u);
  Builder().EraseAll();
  EXPECT_TRUE(data->Has(kOrdinary));
  EXPECT_FALSE(data->Has(kSandbox));
}

TEST_F(DoveTest, LoadsWhatItCanAndKeepsTheRest) {
  data->SetString(kOrdinary, R"({"Data1":[
    {"Uid":"WoodenFoundation","Position":{"x":0,"y":0,"z":0}},
    {"Uid":"WoodenFoundation","Position":{"x":0,"y":0,"z":0}},
    {"Uid":"LotteryBox","Position":{"x":0,"y":0,"z":0}},
    {"Uid":"LotteryBox","Position":{"x":1,"y":0,"z":0}},
    {"Uid":"TrumpetOfTheKing","Position":{"x":0,"y":0,"z":0}},
    {"Uid":"WoodenWall","Position":{"x":0.65,"y":0,"z":0}},
    {"Uid":"WoodenFoundation","Position":{"x":0,"y":2,"z":0}},
    {"Uid":"WoodenFoundation","Position":{"x":0,"y":6,"z":0}},
    {"Uid":"WoodenFence","Position":{"x":0,"y":6,"z":0.65}},
    {"Uid":"WoodenFoundation","Position":{"x":1e30,"y":0,"z":0}},
    {"Uid":"-","Position":{"x":1.5,"y":0,"z":0}}]})");
  Builder().Load(true);
  EXPECT_EQ(Names(), "WoodenFoundation LotteryBox WoodenWall WoodenFoundation ");
  EXPECT_THAT(log, Contains(HasSubstr("TrumpetOfTheKing, which is unknown")));
  EXPECT_THAT(log, Contains(HasSubstr("WoodenFence, which hangs in the air")));
  EXPECT_THAT(log, Contains(HasSubstr("place makes no sense")));
  EXPECT_THAT(log, Contains(HasSubstr("holds LotteryBox twice")));
  // Unknown pieces stay stored, because a newer version of the game may know them.
  EXPECT_THAT(data->GetString(kOrdinary), HasSubstr("TrumpetOfTheKing"));

  EnterScene();
  data->SetString(kOrdinary, R"({"Data1":[{"Uid":"TrumpetOfTheKing"}]})");
  Builder().Load(true);
  EXPECT_EQ(Dove().GetAll().size(), 11u);
}

TEST_F(DoveTest, BreaksAtTheThirdHit) {
  Builder().Load(true);
  const int floor = Get<NewBuildData>().Get({1.5f, 0, 1.5f}, Floor)->InstanceId;
  EXPECT_EQ(Dove().Hit(floor), BuildingHitResult::Hit);
  EXPECT_EQ(Dove().Hit(floor), BuildingHitResult::Hit);
  EXPECT_EQ(Dove().Hit(floor), BuildingHitResult::Destroy);
  EXPECT_FALSE(Get<NewBuildData>().Get({1.5f, 0, 1.5f}, Floor));
  EXPECT_EQ(Get<WoodChop>().Owner().Position(), glm::vec3(1.5f, -0.1f, 1.5f));
  const int board = Get<NewBuildData>().Get({0, 0, 0}, Ordinary)->InstanceId;
  EXPECT_EQ(Dove().Hit(board), BuildingHitResult::Forbidden);
  EXPECT_EQ(Dove().Hit(12345), BuildingHitResult::Forbidden);
}

TEST_F(DoveTest, ForgetsBlowsOfTheAxeAfterAMinuteAndHitsOfRaidersNever) {
  const auto board = [this] { return Get<NewBuildData>().Get({1.5f, 0, 1.5f}, Floor)->InstanceId; };
  Builder().Load(true);
  EXPECT_EQ(Dove().Hit(board()), BuildingHitResult::Hit);
  EXPECT_EQ(Dove().Chop(board()), BuildingHitResult::Hit);
  for (int frame = 0; frame < 244; ++frame) engine::clock::Advance(0.25);
  EXPECT_EQ(Dove().Chop(board()), BuildingHitResult::Hit);
  EXPECT_EQ(Dove().Chop(board()), BuildingHitResult::Hit);
  EXPECT_EQ(Dove().GetHits(board()), 2);

  EnterScene();
  Builder().Load(true);
  EXPECT_EQ(Dove().GetHits(board()), 1);
  EXPECT_EQ(Dove().Hit(board()), BuildingHitResult::Hit);
  EXPECT_EQ(Dove().Chop(board()), BuildingHitResult::Hit) << "one slip doesn't finish what raiders began";
  EXPECT_EQ(Dove().Hit(board()), BuildingHitResult::Destroy);
}

struct Ear {
  void Hear(game::stations::UIStationComponent&) { ++heard; }
  int heard = 0;
};

TEST_F(DoveTest, TellsOnlyStationsThatTheGameRemoves) {
  Builder().Load(false);
  Build("Campfire", {1.5f, 0, 1.5f});
  const auto station = [&] { return engine::World::Find<game::stations::UIStationComponent>(); };

  Ear ear;
  station()->Disposed.Listen(&ear, &Ear::Hear);
  Dove().Destroy(&station()->Owner());
  EXPECT_EQ(ear.heard, 1);
  Build("Campfire", {1.5f, 0, 1.5f});
  engine::World::EndFrame();
  station()->Disposed.Listen(&ear, &Ear::Hear);
  engine::World::Clear();
  EXPECT_EQ(ear.heard, 1);
}

struct Eraser {
  Eraser(INewBuild& build, BuildNow& built) : build(build) { built.Listen(this, &Eraser::OnBuild); }
  void OnBuild(engine::Object& object, const NewBuildValue& value) {
    isKnown = std::any_of(build.GetAllBuildings().begin(), build.GetAllBuildings().end(),
                          [&](const auto& each) { return each.Value->InstanceId == object.Id(); });
    if (value.Uid == "Pillar") build.Destroy(object.Id());
  }
  INewBuild& build;
  bool isKnown = false;
};

TEST_F(DoveTest, ForgetsWhatIsDestroyedAtOnce) {
  Builder().Load(false);
  Eraser eraser(Get<INewBuild>(), Get<BuildNow>());
  Builder().Build({.Uid = "Pillar", .Position = {0.65f, 0, 0.65f}});
  EXPECT_FALSE(Dove().IsBuild("Pillar"));
  Builder().Build({.Uid = "WoodenWall", .Position = {0.65f, 0, 0}});
  EXPECT_FALSE(eraser.isKnown);  // a piece joins the others after all listeners of `BuildNow`
  EXPECT_TRUE(Dove().IsBuild("WoodenWall"));
  engine::AnySignal::Forget(&eraser, sizeof eraser);
}

TEST_F(DoveTest, TurnsThroughTheAnglesOfItsType) {
  auto& build = Get<INewBuild>();
  const int floor = Build("WoodenFoundation", {0, 0, 0}), odd = Build("WoodenFoundation", {1.5f, 0, 0}, 10);
  std::string angles;
  for (int i = 0; i < 4; ++i) {
    build.Rotate(floor);
    angles += std::to_string(std::lround(Dove().Get(floor)->Object->Angles().y)) + " ";
  }
  EXPECT_EQ(angles, "90 180 270 0 ");
  build.Rotate(odd);
  EXPECT_EQ(Dove().Get(odd)->Value->Angle.y, 10);
  EXPECT_THAT(log, Contains(HasSubstr("нет углов поворота для WoodenFoundation")));
}

TEST_F(DoveTest, MeasuresItself) {
  EXPECT_EQ(Dove().GetDoveRadius(), 6);
  Build("WoodenFoundation", {-9, 0, 0});
  Build("Pillar", {0, 0, 20});
  EXPECT_EQ(Dove().GetDoveLengthByCoordX(), 9);
  EXPECT_EQ(Dove().GetDoveLengthByCoordZ(), 6);
  EXPECT_EQ(Dove().GetRadiusForShark({}), 15);
}

TEST_F(DoveTest, KnowsWhereThereIsRoom) {
  Build("WoodenWall", {0, 0, 0}, 90);  // the wall's size is 1.5 x 1.9 x 0.12
  const NewBuildData& records = Get<NewBuildData>();
  struct Case {
    glm::vec3 position, size;
    bool isTaken;
  };
  for (const auto& [position, size, isTaken] :
       std::initializer_list<Case>{{{0.8f, 0, 0}, {0.2f, 1, 0.2f}, true},
                                   {{0.85f, 0, 0}, {0.2f, 1, 0.2f}, false},  // only touches the wall's side
                                   {{0, 0, 0.7f}, {0.2f, 1, 0.2f}, false},
                                   {{0, 1.4f, 0}, {1, 1, 1}, true},
                                   {{0, 1.4499f, 0}, {1, 1, 1}, false},  // only touches the wall's top
                                   {{0, -1.4f, 0}, {1, 1, 1}, true},
                                   {{0, -1.4499f, 0}, {1, 1, 1}, false}}) {
    EXPECT_EQ(records.IsDataCollide(size, position, {Floor, Wall}), isTaken)
        << position.x << " " << position.y;
    EXPECT_FALSE(records.IsDataCollide(size, position, {Floor, Pillar}));
  }
  EXPECT_TRUE(records.IsDataRayCast({0.74f, 0, 0}, {Wall}));
  EXPECT_FALSE(records.IsDataRayCast({0.75f, 0, 0}, {Wall}));
  EXPECT_TRUE(records.Check({0.25f, 0, 0}, {Wall}));
  EXPECT_EQ(records.Count({0.25f, 0, 0}, Wall), 0);
  EXPECT_EQ(records.Count({0.24f, 0, 0}, Wall), 1);
}

TEST_F(DoveTest, KeepsWhatCarriesSomething) {
  const int left = Build("WoodenFoundation", {0, 0, 0}), right = Build("WoodenFoundation", {1.5f, 0, 0});
  const auto canGo = [&](int id) { return Dove().IsCanDestroy(id); };
  EXPECT_TRUE(canGo(left));
  const int box = Build("LotteryBox", {0, 0, 0});
  EXPECT_FALSE(canGo(left));
  Get<INewBuild>().Destroy(box);
  EXPECT_TRUE(canGo(left));

  const int outer = Build("WoodenWall", {-0.65f, 0, 0});
  EXPECT_FALSE(canGo(left));  // this floor alone carries the wall
  EXPECT_TRUE(canGo(right));
  Build("WoodenWall", {0.73f, 0, 0});
  EXPECT_TRUE(canGo(left));  // another floor carries the new wall, too

  EXPECT_TRUE(canGo(outer));
  const int decor = Build("Lantern", {-0.58f, 1.25f, 0});
  EXPECT_FALSE(canGo(outer));
  Get<INewBuild>().Destroy(decor);
  const int roof = Build("WoodenFoundation", {0, 2, 0});
  EXPECT_FALSE(canGo(outer));
  Get<INewBuild>().Destroy(roof);
  engine::World::EndFrame();
  EXPECT_TRUE(canGo(outer));
}

TEST_F(DoveTest, KeepsTheFloorUnderAWallOnEachStorey) {
  for (const float storey : {0.f, 2.f, 4.f}) {
    const int floor = Build("WoodenFoundation", {0, storey, 0});
    Build("WoodenWall", {0.65f, storey, 0});
    EXPECT_FALSE(Dove().IsCanDestroy(floor)) << storey;
  }
}

TEST_F(DoveTest, KeepsTheLastPillarUnderAFloor) {
  Build("WoodenFoundation", {0, 0, 0});
  const int first = Build("Pillar", {0.65f, 0, 0.65f}), second = Build("Pillar", {-0.65f, 0, 0.65f});
  Build("WoodenFoundation", {0, 2, 0});
  EXPECT_TRUE(Dove().IsCanDestroy(first));
  Dove().Destroy(second);
  engine::World::EndFrame();
  EXPECT_FALSE(Dove().IsCanDestroy(first));
}

TEST_F(DoveTest, LetsNothingHangInTheAir) {
  Build("WoodenFoundation", {0, 0, 0});
  Build("WoodenFoundation", {0, 0, 1.5f});
  const int wall = Build("WoodenWall", {0, 0, 0.85f}, 270), roof = Build("WoodenFoundation", {0, 2, 0});
  Build("SmallChest", {0, 2, 0});
  const auto mayGo = [&] { return Dove().IsCanDestroy(wall) && Get<INewBuild>().IsCanReplace(wall); };
  EXPECT_FALSE(mayGo()) << "it carries the floor on its other side";
  EXPECT_FALSE(Get<INewBuild>().IsCanRenew(wall, "WoodenFence"));
  EXPECT_TRUE(Get<INewBuild>().IsCanRenew(wall, "WoodenDoorway"));
  EXPECT_EQ(Dove().Hit(wall), BuildingHitResult::Forbidden);
  const int pillar = Build("Pillar", {0.65f, 0, -0.65f});
  EXPECT_TRUE(mayGo());
  Get<INewBuild>().Destroy(wall);
  Build("WoodenFence", {0, 2, -0.65f}, 90);
  Build("WoodenFoundation", {1.5f, 2, 0});
  Build("Pillar", {2.15f, 0, -0.65f});
  Build("WoodenFoundation", {1.5f, 0, 0});
  engine::World::EndFrame();
  EXPECT_FALSE(Dove().IsCanDestroy(pillar)) << "a fence on a floor is no support of it";
  EXPECT_FALSE(Dove().IsCanDestroy(roof));

  const int jetty = Build("Jetty", {0, 0, 3}), net = Build("FishNet", {1.5f, 0, 3});
  Build("WoodenWall", {0, 0, 2.15f}, 90);
  Build("SmallChest", {0, 0, 3});
  EXPECT_FALSE(Dove().IsCanDestroy(jetty)) << "though the chest touches the floor beside it";
  EXPECT_TRUE(Dove().IsCanDestroy(net));
  Build("SmallChest", {0.29f, 0, 3});
  EXPECT_TRUE(Dove().IsCanDestroy(net)) << "a chest sticks out over it a little";
}

TEST_F(DoveTest, LetsGoWhatHoldsOnToEachOther) {
  const auto takeAll = [this](std::vector<int> pieces) {
    for (size_t left = pieces.size() + 1; left > pieces.size();) {
      left = pieces.size();
      std::erase_if(pieces, [this](int piece) {
        const bool canGo = Dove().IsCanDestroy(piece);
        if (canGo) Get<INewBuild>().Destroy(piece);
        engine::World::EndFrame();
        return canGo;
      });
    }
    return pieces.size();
  };
  Build("WoodenFoundation", {0, 0, 0});
  Build("Pillar", {0.65f, 0, 0});
  Build("WoodenFoundation", {0, 2, 0});
  const int fence = Build("WoodenFence", {0.65f, 2, 0});
  const int wall = Build("WoodenWall", {2.35f, 2, 0}), floor = Build("WoodenFoundation", {3, 2, 0});
  EXPECT_EQ(takeAll({fence, wall, floor}), 0u) << "the floor hangs on the wall that stands on it";

  const int roof = Build("WoodenFoundation", {1.5f, 2, 0}), below = Build("WoodenWall", {2.15f, 0, 0});
  EXPECT_EQ(takeAll({roof, below}), 0u) << "the wall hangs on the floor above it";
}

TEST_F(DoveTest, TakesBackWhatHungInTheAirWhenItsRoomIsFree) {
  const auto load = [this] {
    EnterScene();
    Builder().Load(true);
  };
  const auto destroy = [this](const glm::vec3& place, NewConstructionTypes type) {
    Get<INewBuild>().Destroy(Get<NewBuildData>().Get(place, type)->InstanceId);
  };
  const glm::vec3 upstairs{0, 2, 0};
  data->SetString(kOrdinary, R"({"Data1":[
    {"Uid":"WoodenFoundation","Position":{"x":0,"y":0,"z":0}},
    {"Uid":"WoodenFoundation","Position":{"x":0,"y":2,"z":0},"Unique":"floor"},
    {"Uid":"SmallChest","Position":{"x":0,"y":2,"z":0},"Unique":"chest"},
    {"Uid":"FlowerPot","Position":{"x":0.5,"y":2,"z":0.5},"Unique":"pot"}]})");
  load();
  EXPECT_EQ(Names(), "WoodenFoundation ");
  Build("WoodenWall", {0.65f, 0, 0});
  Build("WoodenFoundation", upstairs);
  Build("Campfire", {0.1f, 2, 0});
  load();
  EXPECT_EQ(Names(), "WoodenFoundation WoodenWall WoodenFoundation Campfire FlowerPot ");

  destroy({0.1f, 2, 0}, Ordinary);
  destroy({0.5f, 2, 0.5f}, Ordinary);
  load();
  ASSERT_EQ(Names(), "WoodenFoundation WoodenWall WoodenFoundation SmallChest ");
  EXPECT_EQ(Get<NewBuildData>().Get(upstairs, Ordinary)->Unique, "chest");
  EXPECT_NE(Get<NewBuildData>().Get(upstairs, Floor)->Unique, "floor");
  destroy(upstairs, Floor);
  load();
  ASSERT_EQ(Names(), "WoodenFoundation WoodenWall SmallChest WoodenFoundation ");
  EXPECT_EQ(Get<NewBuildData>().Get(upstairs, Floor)->Unique, "floor");
}

TEST_F(DoveTest, LeavesBothModesWhenASharkAttacks) {
  auto& signals = Get<ReplaceSignals>();
  signals.Craft.Fire();
  EXPECT_TRUE(*ReplaceSignals::IsReplace);
  Get<game::core::SharkAttacked>().Fire(false);
  EXPECT_TRUE(*ReplaceSignals::IsReplace);
  Get<game::core::SharkAttacked>().Fire(true);
  EXPECT_FALSE(*ReplaceSignals::IsReplace);
}

TEST_F(DoveTest, TakesOverDovesOfOlderSaves) {
  const auto convert = [this](const std::string& sections) {
    data->Delete(kOrdinary);
    EnterScene();
    Builder().Convert(*engine::FromText<BuilderJson>(R"({"Sections":[)" + sections + "]}"), true);
    return Names();
  };
  const std::string floor = R"({"Uid":"a","Element":"Foundation","Position":{"x":2,"y":0,"z":1}})",
                    pillar = R"({"Uid":"b","Element":"Pillar","Position":{"x":2,"y":0,"z":1}})";
  EXPECT_EQ(convert(floor + "," + pillar + "," + pillar),
            "WoodenFoundation Pillar Pillar Pillar Pillar LeadersBoard ");
  const NewBuildRecord kept = Get<NewBuildData>().Get({3, 0, 1.5f}, Floor);
  ASSERT_TRUE(kept);
  EXPECT_EQ(kept->Unique, "a");  // a station's things are stored under this id
  EXPECT_EQ(convert(pillar + "," + floor), "WoodenFoundation LeadersBoard ");
  // Without room for the board the dove grows.
  EXPECT_EQ(convert(floor + R"(,{"Uid":"c","Element":"LotteryBox","Position":{"x":2,"y":0,"z":1}})"),
            "WoodenFoundation LotteryBox ThatchFoundation LeadersBoard ");
}

TEST_F(DoveTest, RemembersTheOrdinaryOneInTheSandbox) {
  Builder().Load(true);
  Build("Campfire", {0, 0, 1.5f});
  game::core::SaveSwitches::SandboxEnabled = true;
  Builder().Load(false);
  EXPECT_FALSE(Dove().IsBuild("Campfire"));
  EXPECT_TRUE(Dove().IsItemInNormalModeBuilded("Campfire"));
  EXPECT_FALSE(Dove().IsItemInNormalModeBuilded("Furnace"));
}

TEST_F(DoveTest, TellsWhereAWallIsInTheWay) {
  Builder().Load(true);
  Build("WoodenWall", {3.65f, 0, 1.5f}, 180);
  const auto& helper = Get<BuilderHelper>();
  EXPECT_TRUE(helper.HasWall({3.2f, 0, 1.2f}));
  EXPECT_FALSE(helper.HasWall({3, 0, 3}));
  EXPECT_FALSE(helper.HasWall({1.5f, 0, 1.5f}));
  EXPECT_FALSE(helper.HasWall({4.5f, 0, 1.5f}));  // beyond the wall
  EXPECT_FALSE(helper.HasWall({3, 2, 1.5f}));
}

}  // namespace
