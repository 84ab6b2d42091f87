// Beasts, strangers and the drowned on an island of 40 metres.
#include <gmock/gmock.h>

#include "engine/base/Numbers.hpp"
#include "engine/physics/Collider.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Layers.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"
#include "game/enemies/BuildAStarNavMesh.hpp"
#include "game/enemies/CheckAggressiveEnemyNear.hpp"
#include "game/enemies/CowardBot.hpp"
#include "game/enemies/DamageRecipientsLocatorManager.hpp"
#include "game/enemies/EnemyManager.hpp"
#include "game/enemies/EnemySpawingManagerForIsland.hpp"
#include "game/enemies/IBotEquipment.hpp"
#include "game/map/DoveEdge.hpp"
#include "game/map/MultiBot.hpp"
#include "game/player/PlayerDrop.hpp"
#include "game/player/Weapon.hpp"
#include "game/world/DropContainerManager.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace beasts_test {

using namespace game;
using enemies::IEnemyManager;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr glm::vec3 kMiddle(0, 0, -150);

struct Beasts : testing::Test, PlayedGame {
  Beasts() {
    Enter("Game");
    Build("Island", {0, -0.5f, 0}, {40, 1, 40});
    Stand({0, 0, 0});
    Play(0.1);
    Get<core::Damage>().Listen(this, &Beasts::OnDamage);
    Get<core::AddExpirience>().Listen(this, &Beasts::OnExperience);
    Get<core::StatisticsAdd>().Listen(this, &Beasts::OnStatistic);
    Get<core::EnemyDestroy>().Listen(this, &Beasts::OnEnemyDestroy);
  }

  static engine::Object& Build(const char* layer, const glm::vec3& middle, const glm::vec3& size) {
    engine::Object& object = engine::Object::Make(layer);
    object.SetLayer(engine::LayerNumber(layer));
    object.SetPosition(kMiddle + middle);
    object.Add<engine::BoxCollider>().SetSize(size);
    return object;
  }
  static void Stand(const glm::vec3& place) {
    Get<player::Movement>().SetPosition(kMiddle + place + glm::vec3(0, 0.82f, 0));
  }
  static void MakeWays() {
    Get<enemies::IBuildNavMesh>().EnableNavMesh(kMiddle, {50, 8, 50});
    Play(0.7);
  }
  static IEnemyManager* Set(const char* kind, const glm::vec3& place, int level = 1) {
    return Get<enemies::EnemySpawingManagerForIsland>().Spawn({kind, level}, kMiddle + place);
  }
  /// Without the shark, which never leaves the dove.
  static auto CountEnemies() {
    return std::ranges::count_if(Get<enemies::EnemyFabric>().GetManagers(), [](const IEnemyManager* enemy) {
      return enemy->GetModel().Index.Uid != "Shark";
    });
  }
  static glm::vec3 PlaceOf(const IEnemyManager& enemy) { return enemy.GetObject()->Position() - kMiddle; }
  static std::string StateOf(const IEnemyManager& enemy) {
    return enemy.GetObject()->Find<engine::Animator>()->State().Name;
  }
  /// Whether `holds` comes true within so many seconds.
  static bool WaitUntil(double seconds, const std::function<bool()>& holds) {
    for (; seconds > 0 && !holds(); seconds -= 0.04) Play(0.04);
    return holds();
  }

  void OnDamage(bool, std::string who, int) { hits.push_back(who); }
  void OnExperience(core::ExpType type) { told.push_back(std::string(engine::NameOf(type))); }
  void OnStatistic(std::string key, double) {
    if (key.starts_with("kill.")) told.push_back(key);
  }
  void OnEnemyDestroy(IEnemyManager&, bool isDespawned) { told.push_back(isDespawned ? "gone" : "killed"); }

  std::vector<std::string> hits, told;
};

TEST_F(Beasts, ComeAroundWallsAndStrikeOnlyWhoStays) {
  Build("Wall", {0, 1, 3}, {8, 2, 0.4f});
  MakeWays();
  IEnemyManager& spider = *Set("Spider", {0, 0, 6});
  EXPECT_TRUE(WaitUntil(2, [&] { return spider.IsAggressiveNow(); }));
  EXPECT_FALSE(Get<enemies::CheckAggressiveEnemyNear>().IsAggressiveEnemyNear());
  const auto isInWall = [&] {
    const glm::vec3 place = PlaceOf(spider);
    return std::abs(place.x) < 4 && std::abs(place.z - 3) < 0.2f;
  };
  EXPECT_FALSE(WaitUntil(12, [&] { return isInWall() || StateOf(spider) == "Attack"; }) && isInWall());
  EXPECT_TRUE(Get<enemies::CheckAggressiveEnemyNear>().IsAggressiveEnemyNear());

  EXPECT_THAT(hits, IsEmpty());  // the player has time to step back
  Stand({0, 0, -5});
  Play(1);
  EXPECT_THAT(hits, IsEmpty());
  EXPECT_TRUE(WaitUntil(8, [&] { return !hits.empty(); }));
  EXPECT_THAT(hits, ElementsAre("Spider.1"));

  const glm::vec3 nose = PlaceOf(spider) + glm::vec3(0.3f, 0, 0);
  Stand(nose);
  EXPECT_TRUE(WaitUntil(2, [&] { return glm::distance(PlaceOf(spider), nose) > 1; }));
}

TEST_F(Beasts, ComeRoundTheCornersOfAHouse) {
  engine::Object& barn = engine::Copy(*engine::FindTemplate("Buildings/Barn"));
  barn.SetPosition(kMiddle);
  barn.SetAngles({0, 15, 0});
  MakeWays();
  const glm::vec3 behind(7.8f, 0, 4.5f);
  Stand(-behind);
  IEnemyManager& bear = *Set("Bear", behind);
  bear.DoDamage(1);  // a hit beast notices the player from farther away
  EXPECT_TRUE(WaitUntil(14, [&] { return StateOf(bear) == "Attack"; }));
}

TEST_F(Beasts, StandAndLieAsTheGroundDoes) {
  constexpr float kSlope = 20;
  engine::Chance().Seed(1);  // whatever random numbers the islands have used up
  Build("Island", {0, 0, 40}, {20, 1, 20}).SetAngles({kSlope, 0, 0});
  Stand({0, 0, -19});
  for (const auto& [kind, standing] : {std::pair{"Boar", kSlope}, std::pair{"Soldier", 0.f}}) {
    IEnemyManager& enemy = *Set(kind, {0, 0.6f, 40});
    const auto nod = [&] { return std::abs(engine::WrapAngle(enemy.GetObject()->Angles().x + 180) - 180); };
    Play(1);
    EXPECT_NEAR(nod(), standing, 1) << kind;
    enemy.DoDamage(1000);
    Play(1);
    EXPECT_NEAR(nod(), kSlope, 1) << kind;
  }
}

TEST_F(Beasts, DieOnceAndLeaveWhatTheyCarry) {
  IEnemyManager& boar = *Set("Boar", {0, 0, 15});
  engine::Object& body = *boar.GetObject();
  boar.DoDamage(79);
  EXPECT_TRUE(boar.IsAlive());
  for (int blow = 0; blow < 3; ++blow) boar.DoDamage(1);
  EXPECT_FALSE(boar.IsAlive());
  EXPECT_THAT(told, ElementsAre("killed", "Enemy", "kill.Boar"));
  EXPECT_EQ(body.Layer(), engine::LayerNumber("DropContainer"));
  Play(2);
  EXPECT_EQ(body.Tag(), "DropContainer");
  EXPECT_TRUE(Get<world::DropContainerManager>().Get(body));

  Get<world::DropContainerManager>().Destroy(body);
  Play(0.1);
  EXPECT_FALSE(Get<enemies::EnemyFabric>().HasManager("Boar"));
  EXPECT_EQ(Get<core::StatisticsManager>().Get("player.enemyKills"), 1);
}

TEST_F(Beasts, TheDeadStayQuietWhenAWindowCloses) {
  IEnemyManager& wolf = *Set("Wolf1", {0, 0, 4});
  ASSERT_TRUE(WaitUntil(3, [&] { return wolf.IsAggressiveNow(); }));
  wolf.DoDamage(1000);
  for (const bool pause : {true, false}) Get<core::Pause>().Fire(pause);
  Play(1);
  EXPECT_FALSE(wolf.IsAggressiveNow());
}

TEST_F(Beasts, HaveAHeadToAimAt) {
  for (const char* kind : {"Bear", "Boar", "Crocodile1", "Wolf1", "Spider", "SpittingSpider", "Drowned",
                           "ZombieCommando", "Bot", "Shark"}) {
    const IEnemyManager* const enemy = Set(kind, {0, 0, 8});
    ASSERT_TRUE(enemy) << kind;
    const engine::Collider* head = nullptr;
    for (const auto* const part : enemy->GetObject()->FindAllBelow<engine::SphereCollider>())
      if (part->Owner().Tag() == "EnemyHead") head = part;
    ASSERT_TRUE(head) << kind;
    const glm::vec3 before = head->Bounds().center - glm::vec3(0, 0, 3);
    EXPECT_TRUE(player::IsHeadOn({before, {0, 0, 1}}, 4)) << kind;
    EXPECT_FALSE(player::IsHeadOn({before + glm::vec3(0, 1, 0), {0, 0, 1}}, 4)) << kind;
    Get<enemies::EnemyFabric>().Destroy(*enemy->GetObject(), false);
    Play(0.04);
  }
}

TEST_F(Beasts, CrabsMindTheirOwnBusinessUntilHit) {
  MakeWays();
  IEnemyManager& crab = *Set("Crab", {0, 0, 2});
  Play(6);
  EXPECT_THAT(hits, IsEmpty());
  crab.DoDamage(1);
  EXPECT_TRUE(crab.IsAggressiveNow());
  EXPECT_TRUE(WaitUntil(15, [&] { return !hits.empty(); }));
  crab.DoDamage(100);
  EXPECT_FALSE(crab.IsAggressiveNow());
  EXPECT_THAT(told, ElementsAre("killed", "Enemy"));
}

TEST_F(Beasts, CrowdsNeitherMeetInOnePointNorFollowIntoTheSea) {
  Build("Island", {26, -2, 0}, {12, 1, 40});  // the bottom of the sea
  Build("Wall", {3, 1, 0}, {0.4f, 2, 3});
  MakeWays();
  std::vector<IEnemyManager*> wolves;
  for (int each = 0; each < 10; ++each) wolves.push_back(Set("Wolf1", {8 + each % 2, 0, each * 0.2f}));
  const auto expectApart = [&] {
    for (size_t one = 0; one < wolves.size(); ++one) {
      const glm::vec3 place = PlaceOf(*wolves[one]);
      EXPECT_GT(place.y, -0.1f);
      EXPECT_FALSE(std::abs(place.x - 3) < 0.2f && std::abs(place.z) < 1.5f);
      for (size_t other = 0; other < one; ++other)
        EXPECT_GT(glm::distance(place, PlaceOf(*wolves[other])), 0.5f) << one << " and " << other;
    }
  };
  core::Damage unfelt;  // or ten wolves would soon kill the player
  core::DamageWithPosition alsoUnfelt;
  Get<enemies::DamageRecipientsLocatorManager>().GetPlayer()->Inject(nullptr, unfelt, alsoUnfelt);
  Play(4);
  expectApart();
  Stand({27, -1, 0});
  Play(9);
  expectApart();
}

TEST_F(Beasts, TheDrownedSeeOnlyWhomTheyFace) {
  MakeWays();
  IEnemyManager& back = *Set("Soldier", {0, 0, 6});
  IEnemyManager& front = *Set("Commando", {0, 0, -6});
  for (IEnemyManager* const each : {&back, &front}) each->GetObject()->SetAngles({0, 0, 0});
  Play(1);
  EXPECT_FALSE(back.IsAggressiveNow());
  EXPECT_TRUE(front.IsAggressiveNow());
  back.DoDamage(1);
  Play(1);
  EXPECT_TRUE(back.IsAggressiveNow());
  EXPECT_TRUE(WaitUntil(15, [&] { return hits.size() >= 2; }));
}

TEST_F(Beasts, TheDrownedAreDrawnToLoot) {
  MakeWays();
  Stand({-19, 0, -19});
  Set("Boar", {15, 0, 15})->DoDamage(1000);
  const IEnemyManager& diver = *Set("Diver", {0, 0, 10});
  EXPECT_TRUE(WaitUntil(40, [&] { return glm::distance(PlaceOf(diver), {15, 0, 15}) < 2; }));
}

TEST_F(Beasts, SpitIsSeenComing) {
  IEnemyManager& spider = *Set("SpittingSpider", {0, 0, 7});
  const auto spits = [&] { return WaitUntil(8, [&] { return StateOf(spider) == "Attack"; }); };
  ASSERT_TRUE(spits());
  Play(0.7);  // the spit flies
  Stand({2, 0, 0});
  Play(1);
  EXPECT_THAT(hits, IsEmpty());
  ASSERT_TRUE(spits());
  Play(2);
  EXPECT_THAT(hits, ElementsAre("SpittingSpider"));
  EXPECT_GT(PlaceOf(spider).z, 6);
}

TEST_F(Beasts, TheMotherCallsHerYoung) {
  IEnemyManager& mother = *Set("PlaneIslandSpiderBoss", {0, 0, 18}, 1);
  const auto young = [] { return CountEnemies() - 1; };
  for (const int expected : {0, 2, 4}) {
    Play(1.5);
    EXPECT_EQ(young(), expected);
    mother.DoDamage(310);
  }
  Play(1.5);
  EXPECT_EQ(young(), 4);
  Get<enemies::EnemySpawingManagerForIsland>().RemoveAllEnemies();
  EXPECT_EQ(CountEnemies(), 0);
}

TEST_F(Beasts, TheMotherLeapsWhereSomebodyStood) {
  MakeWays();
  for (const bool isWarned : {true, false}) {
    Stand({0, 0, 0});
    IEnemyManager& mother = *Set("PlaneIslandSpiderBoss", {0, 0, 11});
    ASSERT_TRUE(WaitUntil(8, [&] { return StateOf(mother) == "Pounce"; }));
    if (isWarned) Stand({5, 0, -2});
    mother.DoDamage(310);
    Play(1.7);
    EXPECT_LT(glm::length(PlaceOf(mother)), 1.5f);
    EXPECT_EQ(hits.size(), isWarned ? 0u : 1u);
    EXPECT_EQ(CountEnemies(), 1);
    Play(2);
    EXPECT_EQ(CountEnemies(), 3);  // her young hatch on the ground
    Get<enemies::EnemySpawingManagerForIsland>().RemoveAllEnemies();
  }
}

TEST_F(Beasts, ClimbLaddersWhicheverWayTheyLean) {
  Build("Foundation", {5, 1.9f, 0}, {8, 0.2f, 8});
  engine::Object& ladder = engine::Object::Make("Ladder");
  ladder.SetPosition(kMiddle + glm::vec3(0.4f, 0, 0));
  ladder.Add<player::LadderForBot>();
  Stand({6, 2, 0});
  for (const float angle : {0.f, 180.f}) {
    ladder.SetAngles({0, angle, 0});
    MakeWays();
    IEnemyManager& spider = *Set("Spider", {-5, 0, 3});
    spider.DoDamage(1);  // a hit beast notices the player from farther away
    EXPECT_TRUE(WaitUntil(20, [&] { return PlaceOf(spider).y > 1; }));
    EXPECT_LT(PlaceOf(spider).x, 1) << "climbs through the floor at " << angle;
    EXPECT_TRUE(WaitUntil(20, [&] { return !hits.empty(); }));
    EXPECT_NEAR(PlaceOf(spider).y, 2, 0.1);
    Get<enemies::EnemySpawingManagerForIsland>().RemoveAllEnemies();
    hits.clear();
  }
}

/// The door is in a wall through the island, three metres ahead of its middle.
struct Doors : Beasts {
  Doors() {
    for (const float side : {-1.f, 1.f}) Build("Wall", {10.43f * side, 1, 3}, {20, 2, 0.2f});
    door.SetPosition(kMiddle + glm::vec3(0, 0, 3));
    door.SetAngles({0, 90, 0});
  }
  IEnemyManager& SendSpider() {
    MakeWays();
    IEnemyManager& spider = *Set("Spider", {0, 0, 8});
    spider.DoDamage(1);  // a hit beast notices the player from farther away
    return spider;
  }
  engine::Object& door = engine::Copy(*engine::FindTemplate("Common/Door"));
};

TEST_F(Doors, LetBeastsInAndShutBehindThem) {
  IEnemyManager& spider = SendSpider();
  EXPECT_TRUE(WaitUntil(20, [&] { return !hits.empty(); }));
  EXPECT_LT(PlaceOf(spider).z, 2.5f);
  const engine::Object& leaf = *door.At("Leaf");
  EXPECT_TRUE(WaitUntil(3, [&] { return std::abs(leaf.Forward().x) > 0.999f; }));
}

/// A player who stands so near keeps the door ajar.
TEST_F(Doors, HideNobodyRightBehindThem) {
  Stand({0, 0, 1.9f});
  SendSpider();
  EXPECT_TRUE(WaitUntil(15, [&] { return !hits.empty(); }));
  Stand({0.9f, 0, 2.5f});  // beside the door
  hits.clear();
  EXPECT_TRUE(WaitUntil(15, [&] { return !hits.empty(); }));
}

struct Dove : map::IDoveEdge {
  map::PositionWithDirection GetSectionWithOutsideNearPosition(const glm::vec3&) const override {
    return {kMiddle + glm::vec3(19, 0, 0), kMiddle + glm::vec3(20, 0, 0)};
  }
};

struct Strangers : Beasts {
  IEnemyManager& Come(enemies::EnemyActionType type, const glm::vec3& place) {
    map::MultiBot bot;
    bot.Level = 4;
    bot.Name = "Old Anchovy";
    bot.Type = type;
    bot.Cloth.Cloth = {"PalmHat"};
    bot.Weapon.Weapon = "WoodenSpear";
    return *Get<enemies::EnemyFabric>().CreateBot(bot, kMiddle + place);
  }
  void OnEscape(const enemies::EnemyModel& model) { told.push_back(model.Name + " got away"); }
};

TEST_F(Strangers, CarryWhatTheyWearAndWield) {
  IEnemyManager& stranger = Come(enemies::EnemyActionType::Passive, {0, 0, 15});
  EXPECT_EQ(stranger.GetModel().Name, "Old Anchovy");
  const auto loot = Get<world::DropContainerManager>().Get(*stranger.GetObject());
  EXPECT_EQ(loot->Name, "Old Anchovy");
  EXPECT_TRUE(loot->ItemsToDrop->Find("PalmHat") && loot->ItemsToDrop->Find("WoodenSpear"));
  EXPECT_THAT(Get<enemies::IBotEquipment>().GetMyCloth(*stranger.GetObject()), ElementsAre("PalmHat"));
  EXPECT_TRUE(stranger.GetObject()->Find<engine::Animator>()->GetBool("Spear"));
}

TEST_F(Strangers, LeaveASackOnlyWithSomethingInIt) {
  for (const bool isEmptied : {true, false}) {
    engine::Object& body = *Come(enemies::EnemyActionType::Passive, {0, 0, 15}).GetObject();
    Get<enemies::EnemyFabric>().GetManager(body)->DoDamage(1000);
    Play(2);
    if (isEmptied) Get<world::DropContainerManager>().Get(body)->ItemsToDrop->Clear(true);
    Get<enemies::EnemyFabric>().Destroy(body, false);  // as when the player leaves
    Get<core::ChangePositionForDropFromPlayer>().Fire();
    EXPECT_EQ(!engine::World::Find<player::PlayerDropPrefab>(), isEmptied);
  }
}

TEST_F(Strangers, HuntOrSitStillAndFleeWhenBeaten) {
  MakeWays();
  IEnemyManager& hunter = Come(enemies::EnemyActionType::Active, {0, 0, 8});  // faces away from the player
  IEnemyManager& idler = Come(enemies::EnemyActionType::Passive, {8, 0, 0});
  Play(1);
  EXPECT_TRUE(hunter.IsAggressiveNow());
  EXPECT_FALSE(idler.IsAggressiveNow());
  hunter.DoDamage(1000);
  EXPECT_THAT(told, ElementsAre("killed", "Bot", "kill.Bot"));

  const Dove dove;
  auto& escape = Get<core::EnemyEscape>();
  idler.GetObject()->Find<enemies::CowardBot>()->Inject(escape, &dove);
  escape.Listen(static_cast<Strangers*>(this), &Strangers::OnEscape);
  idler.DoDamage(20);  // of 48 health
  Play(0.5);
  EXPECT_FALSE(idler.GetObject()->Find<engine::Animator>()->GetBool("JumpToSwimming"));
  idler.DoDamage(20);
  EXPECT_TRUE(
      WaitUntil(10, [&] { return idler.GetObject()->Find<engine::Animator>()->GetBool("JumpToSwimming"); }));
  Play(0.15);
  EXPECT_GT(PlaceOf(idler).y, 0);  // he has left over the edge, not through the floor
  EXPECT_TRUE(WaitUntil(25, [&] { return told.back() == "Old Anchovy got away"; }));
  EXPECT_LT(PlaceOf(idler).y, -1);
}

TEST_F(Strangers, ReachUpToATable) {
  Build("Wall", {0, 0.4f, 0}, {1, 0.8f, 3});
  Stand({0, 0.8f, 0});
  MakeWays();
  Come(enemies::EnemyActionType::Active, {0, 0, 7});
  EXPECT_TRUE(WaitUntil(12, [&] { return !hits.empty(); }));
}

TEST_F(Strangers, DriftWhereTheyDieOnTheirFlight) {
  MakeWays();
  IEnemyManager& coward = Come(enemies::EnemyActionType::Passive, {15, 0, 0});
  const Dove dove;
  coward.GetObject()->Find<enemies::CowardBot>()->Inject(Get<core::EnemyEscape>(), &dove);
  coward.DoDamage(40);  // of 48 health
  ASSERT_TRUE(WaitUntil(15, [&] { return PlaceOf(coward).x > 22; }));
  coward.DoDamage(40);
  const float x = PlaceOf(coward).x;
  Play(9);
  EXPECT_NEAR(PlaceOf(coward).x, x, 0.1f);
  EXPECT_NEAR(PlaceOf(coward).y, -0.5f, 0.1f);
  EXPECT_EQ(StateOf(coward), "Death");
}

TEST_F(Strangers, LiveOnDovesFarAway) {
  constexpr glm::vec3 kThere(400, 0, 400);
  constexpr float kFloor = 1.5f;
  for (int x = -1; x <= 1; ++x)
    for (int z = -2; z <= 2; ++z) {
      const bool isHole = x == 0 && z == 0;
      if (!isHole)
        engine::Copy(*engine::FindTemplate("Construction/ThatchFoundation.0"))
            .SetPosition(kThere + glm::vec3(x, 0, z) * kFloor);
    }
  Get<enemies::IBuildNavMesh>().EnableNavMesh(kThere, {2 * kFloor, 9, 4 * kFloor});
  Get<player::Movement>().SetPosition(kThere + glm::vec3(0, 0.82f, -3));
  IEnemyManager& stranger = Come(enemies::EnemyActionType::Active, kThere - kMiddle + glm::vec3(0, 0.25f, 3));
  auto& enemies = Get<enemies::EnemyFabric>();
  enemies.SetSharkNewPlace("Shark", kThere, 9);
  Play(1);
  const engine::Object& shark = *enemies.GetEnemy("Shark")->GetObject();
  const auto isOnDeck = [&] {
    const glm::vec3 place = stranger.GetObject()->Position() - kThere;
    const bool isOverHole = std::abs(place.x) < 0.7f && std::abs(place.z) < 0.7f;
    return std::abs(place.y) < 0.3f && std::abs(place.x) < 2.25f && std::abs(place.z) < 3.75f && !isOverHole;
  };
  EXPECT_TRUE(WaitUntil(12, [&] { return !isOnDeck() || !hits.empty(); }) && isOnDeck());
  EXPECT_THAT(hits, ElementsAre("Bot.4"));
  EXPECT_NEAR(glm::distance(shark.Position(), kThere), 9, 2);

  told.clear();
  EXPECT_FALSE(enemies.DestroyBot(5));
  EXPECT_TRUE(enemies.DestroyBot(4));
  EXPECT_FALSE(enemies.DestroyAllBots());
  EXPECT_THAT(told, ElementsAre("gone"));
  enemies.SetSharkNewPlace("Shark", {0, 0, 0}, 6);
  Play(1);
  EXPECT_GT(glm::length(shark.Position()), 6);
  EXPECT_LT(glm::length(shark.Position()), 20);
}

TEST_F(Beasts, OnlyWhatCanStandThereIsSetDown) {
  Build("Island", {6, 2, 0}, {5, 4, 5});  // a rock
  MakeWays();
  struct Case {
    const char* kind;
    int level;
    const char* made;
  };
  for (const auto& [kind, level, made] :
       {Case{"Wolf1", 2, "Wolf1.2"}, Case{"Wolf1", 7, "Spider.1"}, Case{"Nobody", 1, "Spider.1"}}) {
    const IEnemyManager* const enemy = Set(kind, {-10, 0, 0}, level);
    EXPECT_EQ(enemy->GetTruncateUid(), made);
  }
  EXPECT_FALSE(Set("", {-10, 0, 0}));
  EXPECT_TRUE(Set("Boar", {6, 0, 0}));
  Play(0.1);
  EXPECT_EQ(CountEnemies(), 3);

  Get<core::Pause>().Fire(true);  // beasts that come now wait, too
  const IEnemyManager& late = *Set("Spider", {0, 0, 4});
  Play(1);
  EXPECT_EQ(PlaceOf(late).z, 4);
  Get<core::Pause>().Fire(false);
  EXPECT_TRUE(WaitUntil(3, [&] { return PlaceOf(late).z < 3; }));
}

}  // namespace beasts_test
