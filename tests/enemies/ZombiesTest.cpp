// The drowned who come to the dove over the sea.
#include <gmock/gmock.h>

#include "engine/scene/Asset.hpp"
#include "engine/scene/Layers.hpp"
#include "engine/scene/Template.hpp"
#include "engine/services/ServiceStubs.hpp"
#include "game/enemies/BoardingMap.hpp"
#include "game/enemies/Dove.hpp"
#include "game/enemies/NightRaids.hpp"
#include "game/hud/Marker.hpp"
#include "game/player/Movement.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace zombies_test {

using namespace game;
using enemies::IEnemyManager;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

struct Boarders : testing::Test, PlayedGame {
  Boarders() {
    Enter("Game");
    Play(0.5);
    Get<core::Damage>().Listen(this, &Boarders::OnDamage);
    Get<core::VehicleArrivedToPoint>().Listen(this, &Boarders::OnArrived);
  }
  static IEnemyManager& Come(const char* kind, const glm::vec3& place) {
    return *Get<enemies::EnemyFabric>().Create({kind, 1}, place);
  }
  static glm::vec3 PlaceOf(const IEnemyManager& enemy) { return enemy.GetObject()->Position(); }
  static size_t CountRaiders() {
    return std::ranges::count_if(Get<enemies::EnemyFabric>().GetManagers(), [](const IEnemyManager* enemy) {
      return enemy->GetModel().Index.Uid != "Shark";
    });
  }
  static size_t Floors() { return Get<construction::NewBuildProxyHelper>().GetWater().size(); }
  struct Piece {
    const char* Uid;
    glm::vec3 Position, Angle{0};
  };
  static void BuildInstead(const std::vector<Piece>& pieces) {
    auto& build = Get<construction::INewBuild>();
    for (const auto& each : build.GetAllBuildings()) build.Destroy(each.Value->InstanceId);
    for (const Piece& piece : pieces)
      build.Build({.Uid = piece.Uid, .Position = piece.Position, .Angle = piece.Angle});
  }
  static bool WaitUntil(double seconds, const std::function<bool()>& holds) {
    for (; seconds > 0 && !holds(); seconds -= 0.1) Play(0.1);
    return holds();
  }
  void OnDamage(bool, std::string who, int) { hits.push_back(who); }
  void OnArrived(std::string, int point) { points.push_back(point); }

  std::vector<std::string> hits;
  std::vector<int> points;
};

TEST_F(Boarders, StrikeFromTheEdgeUntilThereIsRoomAboard) {
  auto& player = Get<player::Movement>();
  const glm::vec3 home = player.Position();
  IEnemyManager& commando = Come("ZombieCommando", {-4, -1.6f, -9});
  const auto isAboard = [&] { return PlaceOf(commando).y > -0.2f; };
  ASSERT_TRUE(WaitUntil(20, [&] { return !hits.empty(); }));
  EXPECT_EQ(hits.front(), "ZombieCommando.1");
  EXPECT_FALSE(isAboard());

  player.SetPosition({0, 0.82f, 200});
  EXPECT_TRUE(WaitUntil(5, isAboard));
  Play(2);
  commando.GetObject()->SetPosition({8, -1, 0});  // over the edge of the dove
  EXPECT_TRUE(WaitUntil(2, [&] { return PlaceOf(commando).y < -1.2f; }));
  EXPECT_TRUE(WaitUntil(15, isAboard));
  hits.clear();
  player.SetPosition(home);
  EXPECT_TRUE(WaitUntil(15, [&] { return !hits.empty(); }));
}

struct Marks : engine::Alive {
  Marks() {
    PlayedGame::Get<hud::ListenMarker>().Listen(this, &Marks::OnMarked);
    PlayedGame::Get<hud::UnlistenMarker>().Listen(this, &Marks::OnUnmarked);
  }
  void OnMarked(const std::shared_ptr<hud::Marker>& mark) { icons.insert(mark->Icon); }
  void OnUnmarked(const std::shared_ptr<hud::Marker>& mark) { icons.erase(mark->Icon); }

  std::set<std::string> icons;
};

TEST_F(Boarders, AreMarkedAsLongAsTheyLiveAndAreThere) {
  const Marks marks;
  IEnemyManager& swimmer = Come("Swimmer", {0, -1.6f, -40});
  Come("ZombieCommando", {9, -1.6f, -40});
  EXPECT_EQ(marks.icons, (std::set<std::string>{"swimfins", "pirate-skull"}));
  swimmer.DoDamage(1000);
  EXPECT_EQ(marks.icons, std::set<std::string>{"pirate-skull"});
  Get<enemies::EnemyFabric>().DestroyAllEnemies();
  Play(0.1);
  EXPECT_EQ(marks.icons, std::set<std::string>());
}

TEST_F(Boarders, ClimbAboardAtACornerToo) {
  Get<player::Movement>().SetPosition({0, 0.82f, 200});
  std::vector<IEnemyManager*> commandos;
  float away = 6;  // each commando stops a little farther from its corner than the last
  for (const glm::vec2 side : {glm::vec2(1, 1), {1, -1}, {-1, 1}, {-1, -1}}) {
    commandos.push_back(&Come("ZombieCommando", {1.5f + away * side.x, -1.6f, 1.5f + away * side.y}));
    away += 0.006f;
  }
  EXPECT_TRUE(WaitUntil(15, [&] {
    return std::ranges::all_of(commandos, [](const IEnemyManager* each) { return PlaceOf(*each).y > -0.2f; });
  }));
}

/// The player stands far inside a dove of 3 x 7 floors. The commando comes from its other end.
TEST_F(Boarders, FindAWayToThePlayerOrStrikeWhatIsInIt) {
  const std::vector<Piece> wall = {{"WoodenWall", {0, 0, -0.65f}, {0, 90, 0}},
                                   {"WoodenWall", {1.5f, 0, -0.65f}, {0, 90, 0}},
                                   {"WoodenWall", {3, 0, -0.65f}, {0, 90, 0}}};
  std::vector<Piece> pots;
  for (float x = -0.4f; x < 3.5f; x += 0.5f) pots.push_back({"FlowerPot", {x, 0, 4.5f}});
  const std::vector<Piece> chests(pots.begin(), pots.end() - 3);
  const struct {
    const char* Name;
    std::vector<Piece> InTheWay;
    bool IsBroken;
  } kDoves[] = {
      {"a wall along the edge", wall, false}, {"a row of pots", pots, true}, {"a gap", chests, false}};
  for (const auto& dove : kDoves) {
    SCOPED_TRACE(dove.Name);
    Enter("Game");
    Play(0.5);
    Get<core::Damage>().Listen(this, &Boarders::OnDamage);
    std::vector<Piece> pieces;
    for (int floor = 0; floor < 21; ++floor)
      pieces.push_back({"WoodenFoundation", {1.5f * (floor % 3), 0, 1.5f * (floor / 3)}});
    pieces.insert(pieces.end(), dove.InTheWay.begin(), dove.InTheWay.end());
    BuildInstead(pieces);
    const size_t standing = Get<construction::NewBuildProxyHelper>().GetAll().size();
    Get<player::Movement>().SetPosition({1.5f, 0.82f, 8.5f});
    hits.clear();
    Come("ZombieCommando", {1.5f, -1.6f, -6});
    EXPECT_TRUE(WaitUntil(60, [&] { return !hits.empty(); }));
    EXPECT_EQ(Get<construction::NewBuildProxyHelper>().GetAll().size() < standing, dove.IsBroken);
  }
}

TEST_F(Boarders, FollowUpstairsAndDownAgain) {
  std::vector<Piece> house = {{"WoodenLadder", {3, 0, 0.75f}, {0, 90, 0}}};
  for (const float x : {0.f, 1.5f, 3.f})
    for (const float z : {0.f, 1.5f, 3.f}) {
      house.insert(house.begin(), {"WoodenFoundation", {x, 0, z}});
      if (z > 0) house.push_back({"WoodenFoundation", {x, 2, z}});
    }
  BuildInstead(house);
  Come("ZombieCommando", {1.5f, -1.6f, -6});
  for (const float storey : {2.f, 0.f}) {
    Get<player::Movement>().SetPosition({0, storey + 0.82f, 3});
    Play(1);  // a blow may be on its way
    hits.clear();
    EXPECT_TRUE(WaitUntil(30, [&] { return !hits.empty(); })) << storey;
  }
}

TEST_F(Boarders, TearTheDoveApartUnlessTheyReachThePlayer) {
  Get<player::Movement>().SetPosition({0, 0.82f, 200});
  const size_t floors = Floors();
  IEnemyManager& swimmer = Come("Swimmer", {0, -1.6f, -6});
  EXPECT_TRUE(WaitUntil(30, [&] { return Floors() < floors; }));
  EXPECT_THAT(hits, testing::IsEmpty());
  swimmer.DoDamage(1000);
  EXPECT_THAT(Get<engine::ServiceStubs>().Notes(),
              Contains(HasSubstr(R"(fight.damage {"ThatchFoundation":1})")));
  const size_t left = Floors();
  Play(15);
  EXPECT_EQ(Floors(), left);
  EXPECT_NEAR(PlaceOf(swimmer).y, -0.5f, 0.1f);  // the body floats
  EXPECT_EQ(swimmer.GetObject()->Layer(), engine::LayerNumber("DropContainer"));
}

/// Chests stand on the two floors that the raider reaches first.
TEST_F(Boarders, LookForWhatGivesWayAndLeaveWhenNothingDoes) {
  BuildInstead({{"WoodenFoundation", {0, 0, 0}},
                {"WoodenFoundation", {0, 0, 1.5f}},
                {"WoodenFoundation", {0, 0, 3}},
                {"SmallChest", {0, 0, 0}},
                {"SmallChest", {0, 0, 1.5f}}});
  Get<player::Movement>().SetPosition({0, 0.82f, 200});
  Come("Swimmer", {0, -1.6f, -6});
  EXPECT_TRUE(WaitUntil(60, [] { return Floors() == 2; }));
  EXPECT_TRUE(WaitUntil(40, [] { return CountRaiders() == 0; }));
  EXPECT_EQ(Get<construction::NewBuildProxyHelper>().GetAll().size(), 4u);
}

TEST_F(Boarders, SwimAlongTheDoveToWhomTheyCanStrikeFromThere) {
  BuildInstead({{"WoodenFoundation", {0, 0, 0}},
                {"WoodenFoundation", {0, 0, 1.5f}},
                {"WoodenFoundation", {0, 0, 3}},
                {"WoodenFoundation", {0, 0, 4.5f}}});
  Come("Castaway", {0, -1.6f, -6});
  for (const float end : {4.5f, 0.f}) {
    Get<player::Movement>().SetPosition({0, 0.82f, end});
    hits.clear();
    EXPECT_TRUE(WaitUntil(30, [&] { return !hits.empty(); })) << end;
  }
}

/// The player is upstairs in a tower. The drowned climb onto the floor beside it, but fall back into the sea
/// on their way to him.
TEST_F(Boarders, LeaveWhenTheyComeNoFurtherThanTheEdge) {
  for (const float side : {-6.f, 2.2f}) {
    BuildInstead({{"WoodenFoundation", {0, 0, 0}},
                  {"LeadersBoard", {0, 0, 0}},
                  {"WoodenFoundation", {0, 0, 4.5f}},
                  {"LotteryBox", {0, 0, 4.5f}},
                  {"WoodenWall", {0, 0, 3.85f}, {0, 90, 0}},
                  {"WoodenWall", {0, 0, 5.15f}, {0, 90, 0}},
                  {"WoodenWall", {0.65f, 0, 4.5f}},
                  {"WoodenWall", {-0.65f, 0, 4.5f}},
                  {"WoodenFoundation", {0, 2, 4.5f}}});
    Get<player::Movement>().SetPosition({0, 2.82f, 4.5f});
    Come("ZombieCommando", {0, -1.6f, side});
    EXPECT_TRUE(WaitUntil(90, [] { return CountRaiders() == 0; })) << side;
    EXPECT_THAT(hits, testing::IsEmpty()) << side;
  }
}

TEST_F(Boarders, MindWhatStandsOnTheWaterAlone) {
  BuildInstead({{"WoodenFoundation", {0, 0, 0}},
                {"WoodenFoundation", {0, 2, -1.5f}},
                {"WoodenWall", {0, 2, -0.65f}, {0, 90, 0}}});
  const auto place = enemies::BoardingMap(Get<construction::NewBuildProxyHelper>()).FindPlace({0, -1.6f, -6});
  EXPECT_EQ(place->Floor.Value->Position, glm::vec3(0));
  EXPECT_FALSE(place->IsWalled);
}

TEST_F(Boarders, RideUntilTheyAreBesideTheDove) {
  auto& vehicles = Get<enemies::VehiclesSpawingManager>();
  enemies::VehicleMove& raft = *vehicles.CreateDove("Dove");
  EXPECT_EQ(vehicles.CreateDove("Dove"), &raft);
  IEnemyManager& castaway = Come("Castaway", {0, 0, 0});
  Play(1);
  EXPECT_LT(glm::distance(PlaceOf(castaway), raft.Owner().Position()), 1);

  Get<core::VehiclePause>().Fire("Dove", 2);
  const glm::vec3 place = raft.Owner().Position();
  Get<core::Pause>().Fire(true);
  Play(3);
  Get<core::Pause>().Fire(false);
  Play(1);
  EXPECT_EQ(raft.Owner().Position(), place);  // the game's pause doesn't shorten the raft's own

  EXPECT_TRUE(WaitUntil(30, [&] { return !points.empty(); }));
  Play(3);
  EXPECT_LT(PlaceOf(castaway).y, -1);
  castaway.DoDamage(1000);  // before the castaway kills the player
  float size = 1;
  EXPECT_TRUE(WaitUntil(40, [&] {
    if (!vehicles.IsVehicleAlreadyInGame("Dove")) return true;
    size = raft.Owner().Scale().x;
    return false;
  }));
  EXPECT_FLOAT_EQ(size, 0.1f);  // the raft has sunk
  EXPECT_THAT(points, ElementsAre(1, 2));
}

TEST_F(Boarders, CatchUpWithThePlayerFromBehind) {
  auto& dove = *engine::Instantiate(engine::Scenes::Services(), *engine::FindTemplate("Vehicles/RaidersDove"))
                    .Find<enemies::Dove>();
  bool isThere = false;
  dove.Initialiaze({3, 0.75f, 0});
  EXPECT_TRUE(dove.Owner().IsActive());
  const float start = dove.GetPosition().z;
  dove.Move([&] { isThere = true; });
  Play(1);
  dove.Initialiaze({0, 0, 500});  // does nothing while the dove moves
  EXPECT_TRUE(WaitUntil(30, [&] { return isThere; }));
  const glm::vec3 place = dove.GetPosition();
  EXPECT_EQ(glm::vec2(place), glm::vec2(3, 0));
  EXPECT_GT(place.z, start);
  EXPECT_LT(place.z, 0);
  dove.Destroy();
  EXPECT_TRUE(WaitUntil(10, [&] { return !dove.Owner().IsActive(); }));
  EXPECT_LT(dove.GetPosition().y, -3);
  EXPECT_FALSE(dove.IsMove);
}

TEST_F(Boarders, RaidTheDoveAtNightfallWhileThePlayerIsThere) {
  engine::Asset<enemies::NightRaidsSettings>("NightRaids").Chance = 1;
  const auto day = world::kDay.Own(Get<core::ObserverManager>());
  const auto place = core::kPlayerPosition.Own(Get<core::ObserverManager>());
  const auto fallNight = [&] {
    day->SetValue(world::DayState::Day);
    day->SetValue(world::DayState::Night);
    return CountRaiders();
  };
  EXPECT_EQ(fallNight(), 0u);  // beginners aren't raided
  Get<progression::ExpirienceManager>().SetPlayerLevel(40);
  place->SetValue(core::PositionType::Island);
  EXPECT_EQ(fallNight(), 0u);
  place->SetValue(core::PositionType::Anchor);
  for (int night = 0; night < 3; ++night) EXPECT_EQ(fallNight(), 0u);  // the raiders are heard first
  place->SetValue(core::PositionType::InMove);
  Play(60);
  EXPECT_EQ(CountRaiders(), 0u);  // the player has left
  place->SetValue(core::PositionType::Anchor);
  fallNight();
  const auto hasCome = [] {
    Get<core::OnBackFull>().Fire();  // nobody approaches while the new level is celebrated
    return CountRaiders() > 0;
  };
  EXPECT_TRUE(WaitUntil(60, hasCome));
  place->SetValue(core::PositionType::InMove);
  EXPECT_EQ(CountRaiders(), 0u);

  Get<enemies::NightRaids>().Begin({.Enemies = {{"Swimmer"}, {"ZombieCommando"}}});
  Get<enemies::EnemyFabric>().GetEnemy("Swimmer")->DoDamage(1000);
  place->SetValue(core::PositionType::Island);
  EXPECT_EQ(CountRaiders(), 1u);  // the body, which can still be searched
  EXPECT_EQ(fallNight(), 0u);
  engine::ForgetAssets();
}

}  // namespace zombies_test
