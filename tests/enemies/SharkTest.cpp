// The shark around the dove, and those of lakes.
#include <gmock/gmock.h>

#include "engine/physics/Physics.hpp"
#include "engine/scene/Asset.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/EnemySignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/Statistics.hpp"
#include "game/enemies/DamageRecipientsLocatorManager.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/IslandShark.hpp"
#include "game/enemies/MapShark.hpp"
#include "game/enemies/SharkDoveAttack.hpp"
#include "game/hud/SharkDetectorManager.hpp"
#include "game/world/DropContainerManager.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace shark_test {

using namespace game;
using enemies::IEnemyManager;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;

struct Sharks : testing::Test, PlayedGame {
  Sharks() {
    auto& settings = engine::Asset<core::ExtraSettings>("ExtraSettings");
    settings.MinDelayNextSharkAttack = settings.MaxDelayNextSharkAttack = 20;
    settings.SharkAttackDoveTime = 4;
    Enter("Game");
    Get<core::Damage>().Listen(this, &Sharks::OnDamage);
    Get<core::AlertsShow>().Listen(this, &Sharks::OnAlert);
    Get<core::SharkAttacked>().Listen(this, &Sharks::OnSharkAttacked);
    Play(0.3);
  }
  ~Sharks() override {
    engine::Scenes::Close();
    engine::ForgetAssets();
  }

  static IEnemyManager* Shark() { return Get<enemies::EnemyFabric>().GetEnemy("Shark"); }
  static size_t CountPieces() { return Get<construction::NewBuildProxyHelper>().GetAll().size(); }
  static void Stand(const glm::vec3& place) { Get<player::Movement>().SetPosition(place); }
  static bool WaitUntil(double seconds, const std::function<bool()>& holds) {
    for (; seconds > 0 && !holds(); seconds -= 0.1) Play(0.1);
    return holds();
  }
  void OnDamage(bool, std::string who, int) { hits.push_back(who); }
  void OnSharkAttacked(bool attacks) { isAttacked = attacks; }
  void OnAlert(std::string row) {
    if (row.starts_with("Shark")) alerts.push_back(row);
  }

  std::vector<std::string> hits, alerts;
  bool isAttacked = false;
};

TEST_F(Sharks, HuntWhoStaysInTheWaterAndNobodyElse) {
  ASSERT_TRUE(Shark());
  const auto& body = *Shark()->GetObject();
  for (int second = 0; second < 15; ++second) {
    Play(1);
    EXPECT_LE(body.Position().y, -0.84f);
    EXPECT_FALSE(Shark()->IsAggressiveNow());
  }
  EXPECT_GT(glm::length(body.Position()), 6);

  Stand({5, -0.6f, 0});
  EXPECT_TRUE(WaitUntil(25, [] { return Shark()->IsAggressiveNow(); }));
  EXPECT_TRUE(WaitUntil(15, [&] { return !hits.empty(); }));
  EXPECT_THAT(hits, Each("Shark"));
  Stand({0, 1, 0});
  Play(1);
  hits.clear();
  EXPECT_FALSE(Shark()->IsAggressiveNow());
  Play(5);
  EXPECT_THAT(hits, IsEmpty());

  core::SaveSwitches::SandboxEnabled = true;
  Stand({5, -0.6f, 0});
  EXPECT_TRUE(WaitUntil(25, [] { return Shark()->IsAggressiveNow(); }));
  Play(5);
  EXPECT_THAT(hits, IsEmpty()) << "nobody is harmed in free building";
}

TEST_F(Sharks, EatAPieceOfTheDoveUnlessTheyAreDrivenOff) {
  const size_t pieces = CountPieces();
  ASSERT_TRUE(WaitUntil(80, [&] { return isAttacked; }));
  EXPECT_TRUE(WaitUntil(12, [&] { return !isAttacked; }));
  EXPECT_EQ(CountPieces(), pieces - 1);
  ASSERT_TRUE(WaitUntil(100, [&] { return isAttacked; }));
  Play(2);
  Shark()->DoDamage(60);
  EXPECT_FALSE(isAttacked);
  Play(6);
  EXPECT_EQ(CountPieces(), pieces - 1);
  EXPECT_THAT(alerts, ElementsAre("SharkAttack", "SharkDestroy", "SharkAttack"));
}

/// Cells with an x can't be bitten.
TEST_F(Sharks, ShowWhatTheyThinkOfTheDove) {
  const enemies::MapShark map({{.Uid = "ThatchFoundation"}}, Get<construction::NewBuildProxyHelper>());
  const std::string upper = "shift (-1, -1) \n3 _ _ _ _ _ \n2 _ 1 1 x _ \n1 _ 1 1 1 _ \n";
  EXPECT_EQ(map.ToString(), upper + "0 _ x 1 1 _ \n1 _ _ _ _ _ \n_ 1 0 1 2 3 ");
  EXPECT_EQ(map.ToString(glm::vec3(-3, 0, -3)), upper + "0 _ x 1+ 1 _ \n1 A - - _ _ \n_ 1 0 1 2 3 ");
}

/// Each floor of the house carries a wall, so no floor can be bitten.
TEST_F(Sharks, BiteWallsOfALargeHouseOnly) {
  auto& build = Get<construction::INewBuild>();
  for (const auto& each : Get<construction::NewBuildProxyHelper>().GetAll())
    build.Destroy(each.Value->InstanceId);
  const auto target = [] { return Get<enemies::BrutalSharkDoveAttackPath>().GetRightTarget({0, 0, -20}, 6); };
  for (int floor = 0; floor < 13; ++floor) {
    EXPECT_FALSE(target()) << floor;
    const float x = 1.5f * static_cast<float>(floor);
    build.Build({.Uid = "WoodenWall", .Position = {x, 0, 0.65f}, .Angle = {0, 90, 0}});
    build.Build({.Uid = "WoodenFoundation", .Position = {x, 0, 0}});
  }
  ASSERT_TRUE(target());
  EXPECT_EQ(target()->building.Value->Uid, "WoodenWall");
  EXPECT_EQ(target()->place.z, 0) << "at the edge of the floor, not in the wall";
}

TEST_F(Sharks, LetGoOfAPieceThatIsReplaced) {
  const size_t pieces = CountPieces();
  ASSERT_TRUE(WaitUntil(80, [&] { return isAttacked; }));
  Play(2);
  const auto* const bitten = Shark()->GetObject()->Find<enemies::BrutalSharkAttackDove>()->DamageRecipient();
  ASSERT_TRUE(bitten);
  const construction::NewBuildValue older = *bitten->Building.Value;
  auto& dove = Get<construction::INewBuild>();
  dove.Build({.Uid = "WoodenFoundation", .Position = older.Position});
  dove.Destroy(older.InstanceId);
  Play(1);
  EXPECT_FALSE(isAttacked);
  Play(6);
  EXPECT_EQ(CountPieces(), pieces);
  EXPECT_THAT(alerts, ElementsAre("SharkAttack"));
}

TEST_F(Sharks, OfLakesHuntWhoeverSwimsThereAndNeverLeave) {
  constexpr glm::vec3 kLake(0, 0, -300);
  engine::Object& place = engine::Object::Make("Lake");
  place.SetPosition(kLake);
  place.Add<enemies::IslandSharkPlace>().Radius = 14;
  IEnemyManager& shark = *Get<enemies::EnemyFabric>().Create({.Uid = "IslandShark"}, {0, 0, 0});
  const auto out = [&] { return glm::distance(shark.GetObject()->Position(), kLake); };
  Stand(kLake + glm::vec3(0, -0.6f, 25));  // beyond the shore
  for (int second = 0; second < 8; ++second) {
    Play(1);
    EXPECT_LT(out(), 16.5f);
    EXPECT_FALSE(shark.IsAggressiveNow());
  }
  Stand(kLake + glm::vec3(0, -0.6f, 17));
  EXPECT_TRUE(WaitUntil(20, [&] { return !hits.empty(); }));
  EXPECT_LT(out(), 16.5f);
  EXPECT_EQ(hits.front(), "IslandShark");
  EXPECT_LT(glm::length(Shark()->GetObject()->Position()), 20) << "the one at home stays there";

  shark.DoDamage(1000);
  EXPECT_EQ(Get<core::StatisticsManager>().GetLocalEntry("kill.IslandShark").Total, 1);
}

TEST_F(Sharks, AreOverWhenTheyDespawn) {
  auto& enemies = Get<enemies::EnemyFabric>();
  Stand({5, -0.6f, 0});
  ASSERT_TRUE(WaitUntil(25, [] { return Shark()->IsAggressiveNow(); }));
  enemies.DestroyAllEnemies();
  Stand({0, 1, 0});
  const IEnemyManager& next = *enemies.Create({.Uid = "Shark"}, {0, 0, 0});
  Play(0.2);
  auto& prey = Get<enemies::DamageRecipientsLocatorManager>();
  EXPECT_NE(prey.GetMorePriority(*next.GetObject()), prey.GetPlayer());

  ASSERT_TRUE(WaitUntil(80, [&] { return isAttacked; }));
  enemies.DestroyAllEnemies();
  EXPECT_FALSE(isAttacked);
}

TEST_F(Sharks, LeaveTheirBodyForAWhileAndAreNeverGoneForLong) {
  IEnemyManager& shark = *Shark();
  engine::Object& body = *shark.GetObject();
  shark.DoDamage(1000);
  shark.DoDamage(1000);
  EXPECT_FALSE(shark.IsAlive());
  Play(3);
  EXPECT_GT(body.Position().y, -1);
  EXPECT_TRUE(Get<world::DropContainerManager>().Get(body));
  const int dead = body.Id();
  Get<world::DropContainerManager>().Destroy(body);
  Play(1);
  EXPECT_FALSE(Shark());
  EXPECT_TRUE(WaitUntil(22, [] { return Shark(); }));
  EXPECT_NE(Shark()->GetObject()->Id(), dead);

  Shark()->DoDamage(1000);  // nobody loots this body
  Play(59);
  EXPECT_FALSE(Shark()->IsAlive());
  EXPECT_TRUE(WaitUntil(3, [] { return Shark() && Shark()->IsAlive(); }));
}

}  // namespace shark_test
