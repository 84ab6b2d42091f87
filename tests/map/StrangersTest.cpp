// Strangers at anchor: who comes with a wave, and what remains of their doves after a visit.
#include <gmock/gmock.h>

#include <regex>

#include "engine/navigation/NavMesh.hpp"
#include "engine/scene/World.hpp"
#include "game/bundles/ProxyDownloadManager.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/map/SwimDove.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/world/Doors.hpp"
#include "tests/startup/GameFixture.hpp"

namespace strangers_test {

using namespace game;
using core::MapPointType, enemies::EnemyActionType, testing::ElementsAre;

/// One stranger comes to anchor 1. The next wave comes to other anchors.
constexpr const char* kWaves = R"({"_res": [
  {"Uid": 1, "NeedPlayerLevel": 4, "TimeEnd": 60, "Levels": [0], "Points": [1]},
  {"Uid": 2, "TimeEnd": 60, "Levels": [-3, 0, 60, 2], "Points": [4, 5, 6, 7]}
]})";

const std::string kDoveKey = "save.dove.key.by.level.bot.";

struct StrangersDoves : GameFixture {
  StrangersDoves() {
    Write("settings/MultiBotGeneration.json", kWaves);
    Enter("Game");
    Get<save::GameDataSaver>().Add("quest.end.PreEndTutorial");  // until then the dove at anchor 1 is silent
  }

  static const std::vector<map::MultiBot>& All() { return Get<map::MultiBotGenerator>().GetInfo(); }
  /// Changes the strangers in the save, and loads it.
  static void SetType(EnemyActionType type, int doveLevel = 1, int doveIndex = 1) {
    All();
    auto& data = Get<core::IDataService>();
    std::string bots = data.GetString("multi.save.data");
    for (const auto& [field, value] :
         {std::pair("IsAlive", std::string("true")), std::pair("DoveLevel", std::to_string(doveLevel)),
          std::pair("DoveIndex", std::to_string(doveIndex)),
          std::pair("Type", std::to_string(static_cast<int>(type)))})
      bots =
          std::regex_replace(bots, std::regex("(\"" + std::string(field) + "\": *)[a-z0-9]+"), "$01" + value);
    data.SetString("multi.save.data", bots);
    Enter("Game");
  }
  static void Board(int anchor = 1) {
    Get<bundles::ProxyDownloadManager>().Prepare([=] {
      Get<map::StartPlace>().Fire({MapPointType::EnemyAnchor, anchor}, nullptr);
    });
    Play(3);
  }
  static void Leave() {
    Get<map::ExitFromRemoteDoveManager>().ReturnFromDove();
    Play(2);
  }
  /// The number of boxes that are shut while their owner lives.
  static int Shut() {
    int shut = 0;
    for (const construction::ConstructionInstance* const each : Get<map::RemoteDoveBuilder>().GetInstances())
      if (const auto* const box = each->Owner().Find<world::DropContainerComponent>())
        shut += !box->IsEnabled();
    return shut;
  }
  static enemies::IEnemyManager* Bot() { return Get<enemies::EnemyFabric>().GetEnemy("Bot"); }
  static size_t Pieces() { return Get<map::RemoteDoveBuilder>().GetInstances().size(); }
  /// The uid of each loot on the dove, with the number of filled cells.
  static std::map<std::string, size_t> Loot() {
    std::map<std::string, size_t> loot;
    for (const auto& [id, lootable] : Get<world::DropContainerManager>().All())
      if (lootable.Root && lootable.Root->Find<construction::ConstructionInstance>())
        loot[lootable.Box->Uid] = lootable.Box->GetItemsFromStorage().Items.size();
    return loot;
  }
  static world::ContainerRef Box(const std::string& uid) {
    for (const auto& [id, lootable] : Get<world::DropContainerManager>().All())
      if (lootable.Box->Uid == uid) return lootable.Box;
    return nullptr;
  }
};

TEST_F(StrangersDoves, ComeInWaves) {
  ASSERT_EQ(All().size(), 1u);
  EXPECT_EQ(All()[0].DoveOnMap, 1);
  EXPECT_EQ(All()[0].Level, 1);
  Enter("Game");
  EXPECT_EQ(All()[0].DoveOnMap, 1);  // the stranger is still there
  const std::string left = kDoveKey + "20";
  Get<core::IDataService>().SetString(left, "{}");
  engine::clock::Set(engine::clock::Utc() + 3'700 * engine::clock::kTicksPerSecond);
  Play(0.1);
  std::vector<std::pair<int, int>> next;
  for (const map::MultiBot& bot : All()) next.emplace_back(bot.Level, bot.DoveOnMap);
  EXPECT_THAT(next, ElementsAre(std::pair(1, 4), std::pair(50, 6), std::pair(3, 7)));  // no level comes twice
  EXPECT_FALSE(Get<core::IDataService>().Has(left)) << "nobody comes there any more";
}

TEST_F(StrangersDoves, StayWhileThePlayerIsOnTheWay) {
  All();
  Get<map::PathCreated>().Fire(map::PathOwner::Player, {MapPointType::EnemyAnchor, 1});
  engine::clock::Set(engine::clock::Utc() + 3'700 * engine::clock::kTicksPerSecond);
  Play(0.1);
  EXPECT_EQ(All()[0].DoveOnMap, 1);
  Enter("Game");
  EXPECT_EQ(All()[0].DoveOnMap, 1);
  Get<map::PlayerPositionManager>().BackToDove();
  EXPECT_EQ(All()[0].DoveOnMap, 4);
}

TEST_F(StrangersDoves, WaitForWhoeverHasDiedThere) {
  All();
  Board();
  Get<player::DropFromPlayerManager>().OnPlayerDeath({400, 1, 400});
  Get<core::CreateDropFromPlayer>().Fire({items::ItemForAdd{"Log", 3}});
  Get<map::MultiBotsManager>().SetDoveLooted(1);
  Get<core::IDataService>().SetString(kDoveKey + "1", "{}");
  Get<map::PlayerPositionManager>().BackToDove();
  engine::clock::Set(engine::clock::Utc() + 3'700 * engine::clock::kTicksPerSecond);
  Play(0.1);
  std::vector<int> places;
  for (const map::MultiBot& bot : All()) places.push_back(bot.DoveOnMap);
  EXPECT_THAT(places, ElementsAre(1, 6, 7));
  EXPECT_TRUE(Get<core::IDataService>().Has(kDoveKey + "1")) << "it stays as the player left it";
}

TEST_F(StrangersDoves, LeaveTheirDoveToWhoeverBeatsThem) {
  SetType(EnemyActionType::Active);
  Board();
  EXPECT_EQ(Get<map::PlayerPositionManager>().GetState(), core::PositionType::EnemyAnchor);
  ASSERT_TRUE(Bot());
  EXPECT_TRUE(Loot().empty());
  EXPECT_GE(Shut(), 2);
  const size_t pieces = Pieces();
  Bot()->DoDamage(1000);
  EXPECT_EQ(Shut(), 0);
  const auto loot = Loot();
  ASSERT_GE(loot.size(), 2u);
  for (const auto& [id, lootable] : Get<world::DropContainerManager>().All()) ui::Do(lootable.OnOpen);
  EXPECT_EQ(Counted("player.open.DoveChest"), loot.size()) << "errands ask for any of them";

  // One chest is emptied and broken. The others keep their things, and one of them can't be doubled again.
  const std::string emptied = loot.begin()->first, doubled = loot.rbegin()->first;
  Box(doubled)->IsDoubled = false;
  for (const auto& [id, lootable] : Get<world::DropContainerManager>().All())
    if (lootable.Box->Uid == emptied) {
      lootable.Box->ItemsToDrop->Clear(true);
      Get<core::CloseDropContainer>().Fire(lootable.Root.Get(), *lootable.Box);
      Get<construction::ConstructionDestroy>().Fire(
          *lootable.Root->Find<construction::ConstructionInstance>());
      break;
    }
  Enter("Game");  // closed in the middle of the visit
  EXPECT_TRUE(All()[0].IsDoveLooted);
  Board();
  EXPECT_FALSE(Bot());
  EXPECT_EQ(Pieces(), pieces - 1);
  auto left = loot;
  left.erase(emptied);
  EXPECT_EQ(Loot(), left);
  EXPECT_FALSE(Box(doubled)->IsDoubled);
  Leave();
  EXPECT_EQ(Pieces(), 0u);
  EXPECT_TRUE(Loot().empty());
}

/// What the player has put into a box stays, too, until other strangers come.
TEST_F(StrangersDoves, KeepWhatTheirOwnerHadOnHim) {
  SetType(EnemyActionType::Active);
  Board();
  Bot()->DoDamage(10'000);
  const auto things = [] {
    std::vector<std::string> all;
    for (const auto& [id, lootable] : Get<world::DropContainerManager>().All())
      if (lootable.Box->Uid.starts_with("BotDrop"))
        for (const items::ItemForAdd& item : lootable.Box->GetItemsFromStorage().Items)
          all.push_back(engine::Format("{0} {1} {2}", item.Uid, item.Quantity, item.Durability));
    return all;
  };
  items::Cell& cell = *Box("BotDrop1")->ItemsToDrop->Cells().back();
  cell.SetBlocked(false);
  cell.Set(&Get<items::Items>().Get("Axe"), 1, 3);
  const auto left = things();
  ASSERT_THAT(left, testing::Contains("Axe 1 3"));
  Leave();  // to look at the map
  Board();
  EXPECT_EQ(things(), left);
  Get<map::PlayerPositionManager>().BackToDove();
  Get<core::ChangePositionForDropFromPlayer>().Fire();
  EXPECT_TRUE(things().empty());
  Board();
  Get<save::SaveGameManager>().Save(false, "test");
  Enter("Game");
  Board();
  EXPECT_EQ(things(), left);
  Get<map::PlayerPositionManager>().BackToDove();
  engine::clock::Set(engine::clock::Utc() + 3'700 * engine::clock::kTicksPerSecond);
  Play(0.1);
  EXPECT_EQ(All()[0].DoveOnMap, 4) << "the player's own things would have held them back";
  Play(0.1);
  EXPECT_THAT(Get<core::IDataService>().GetString("drops.from.player"),
              testing::Not(testing::HasSubstr("Axe")));
}

TEST_F(StrangersDoves, SendWhatThePlayerHasLeftWithThem) {
  SetType(EnemyActionType::Active);
  Board();
  Bot()->DoDamage(10'000);
  const auto leave = [](const std::string& box, const char* thing, int count) {
    for (const auto& [id, lootable] : Get<world::DropContainerManager>().All()) {
      if (lootable.Box->Uid != box) continue;
      lootable.Box->ItemsToDrop->Clear(true);
      items::Cell& cell = *lootable.Box->ItemsToDrop->Cells().back();
      cell.SetBlocked(false);
      cell.Set(&Get<items::Items>().Get(thing), count);
      lootable.Box->Own = {{thing, count}};
      return Get<core::CloseDropContainer>().Fire(lootable.Root.Get(), *lootable.Box);
    }
  };
  leave(Loot().begin()->first, "Wheat", 7);
  leave("BotDrop1", "Beam", 3);
  Leave();
  Get<map::PlayerPositionManager>().BackToDove();
  All();
  const auto sent = [] {
    const auto& mail = Get<shop::MailManager>();
    return std::pair(mail.CountOf("Wheat"), mail.CountOf("Beam"));
  };
  EXPECT_EQ(sent(), std::pair(0, 0)) << "they are still there";
  Get<ui::WindowsController>().CloseAllWindows();
  for (int day = 0; day < 9; ++day) {  // nobody looks at the map for more than a week
    engine::clock::Advance(86'400);
    Get<player::DropFromPlayerManager>().Tick();
  }
  Play(0.1);
  All();
  EXPECT_EQ(sent(), std::pair(7, 3));
}

/// The silent dove belongs to the last lesson. A player who died there can sail there again.
TEST_F(StrangersDoves, NobodyLivesOnTheSilentOneUntilThePlayerIsHome) {
  SetType(EnemyActionType::Active);
  Get<quests::QuestManager>().Load();
  Get<quests::QuestAwake>().Fire("PreEndTutorial");
  for (const bool isAgain : {false, true}) {
    SCOPED_TRACE(isAgain);
    Board();
    EXPECT_FALSE(Bot());
    EXPECT_EQ(Loot().size(), 3u);
    Leave();
    Get<ui::WindowsController>().Window<map::SwimDoveManager, map::SwimDoveValue>().Fire({{}, All()[0]});
    EXPECT_TRUE(engine::World::Find<map::SwimDoveView>()->Owner().At("Main/Panel/Buttons")->IsActive());
    Get<ui::WindowsController>().CloseAllWindows();
  }
  EXPECT_FALSE(All()[0].IsDoveLooted) << "that is somebody else's";
  Get<map::StartPlace>().Fire({MapPointType::PlayerAnchor, 1}, nullptr);
  Play(3);
  Board();
  EXPECT_TRUE(Bot());
}

TEST_F(StrangersDoves, KeepTheirDoorsShutWhileTheyLive) {
  SetType(EnemyActionType::Active, 4);
  Board();
  const engine::Object& door = *engine::World::FindByName("Door(Clone)");
  const auto isOpen = [&] {
    auto& player = Get<player::MovementController>();
    for (const float metres : {5.f, 1.f}) {
      player.SetPosition(door.Position() + door.Rotation() * glm::vec3(metres, 1, 0));
      Play(0.7);
    }
    const float turned = door.FindBelow<world::DoorController>()->Owner().LocalAngles().y;
    return turned > 30 && turned < 330;
  };
  EXPECT_FALSE(isOpen());
  ASSERT_TRUE(Bot());
  Bot()->DoDamage(10'000);
  EXPECT_TRUE(isOpen());
}

TEST_F(StrangersDoves, AreDefendedByWhoeverLivesOnCertainOnes) {
  for (const auto type : {EnemyActionType::Passive, EnemyActionType::Deferred}) {
    SetType(type, 4, 2);
    Board();
    EXPECT_TRUE(Bot());
    EXPECT_EQ(All()[0].Type, EnemyActionType::Active);
  }
}

/// Whichever record is damaged, a stranger is there, on a whole dove.
TEST_F(StrangersDoves, OutliveDamagedRecords) {
  All();
  const std::pair<const char*, const char*> kDamages[] = {
      {"multi.save.data", "{"},
      {"bot.generator.wave", R"({"Index": 99, "NeedRegeneration": true})"},
      {"save.dove.key.by.level.bot.1", R"({"Sections": [{"Uid": "a", "Element": "Nothing"}]})"},
      {"Map.Position", R"({"Dove": {"Point": {"Type": 0, "Id": 3}, "InMove": false}})"}};
  for (const auto& [key, value] : kDamages) {
    SCOPED_TRACE(key);
    Get<core::IDataService>().SetString(key, value);
    Enter("Game");
    ASSERT_FALSE(All().empty());
    Board(All()[0].DoveOnMap);
    EXPECT_GT(Pieces(), 20u);
    Get<map::PlayerPositionManager>().BackToDove();
    EXPECT_TRUE(Get<map::PlayerPositionManager>().IsPlayerOnDove());
  }
}

/// Neither a workshop nor a wall stands at the edge from which a stranger jumps.
TEST_F(StrangersDoves, HaveOpenEdgesForWhoeverFlees) {
  SetType(EnemyActionType::None, 1, 2);
  Board();
  const auto& dove = Get<map::RemoteDoveBuilder>();
  const auto pieces = dove.GetInstances();
  for (const construction::ConstructionInstance* const piece : pieces) {
    const auto [edge, outside] = dove.GetSectionWithOutsideNearPosition(piece->Owner().Position());
    const glm::vec3 chest = edge + glm::vec3(0, 0.8f, 0);
    EXPECT_FALSE(engine::physics::Raycast({chest, outside - edge}, 1, {"Wall"}));
    EXPECT_TRUE(std::ranges::none_of(pieces, [&](const construction::ConstructionInstance* other) {
      return other->Section->Orientation == construction::Air::Center && other->Owner().Position() == edge;
    }));
  }
}

TEST_F(StrangersDoves, LetTheirOwnerInBelowAnUpperFloor) {
  SetType(EnemyActionType::Active, 3);
  Board();
  const glm::vec3 room(403, 0, 404.5f);
  EXPECT_TRUE(engine::NavMesh::Current()->Nearest(room, 0.3f));
}

/// The player has broken all floors but two, which lie far apart: first bare floors, then floors with chests.
TEST_F(StrangersDoves, HaveRoomForTheirOwnerOnWhatIsLeft) {
  SetType(EnemyActionType::Active);
  construction::BuilderJson left;
  for (const auto& [piece, place] : {std::pair("WoodenFoundation", construction::Air::Ground),
                                     {"SmallChest", construction::Air::Center}}) {
    SCOPED_TRACE(piece);
    for (const int cells : {0, 8})
      left.Sections.push_back(
          {.Element = piece, .X = 2 * cells, .Position = {400 + 1.5f * cells, 0, 400}, .Orientation = place});
    Get<core::IDataService>().SetObject(kDoveKey + "1", left);
    Board();
    EXPECT_TRUE(Bot() && Bot()->GetObject()->Position().y > -0.5f);
    Leave();
  }
}

/// None is there yet when a game goes on with a visit, or after a journey straight from an island's mark.
TEST_F(StrangersDoves, AreCircledByTheNextShark) {
  constexpr double kUntilTheNext = 22;
  const auto comesTo = [](const glm::vec3& dove) {
    Play(kUntilTheNext);
    const enemies::IEnemyManager* const shark = Get<enemies::EnemyFabric>().GetEnemy("Shark");
    return shark && glm::distance(shark->GetObject()->Position(), dove) < 30;
  };
  All();
  Play(1);  // until the first shark is there
  Get<enemies::EnemyFabric>().DestroyAllEnemies();
  Board();
  EXPECT_TRUE(comesTo({400, 0, 400}));
  Get<enemies::EnemyFabric>().DestroyAllEnemies();
  Leave();
  Get<ui::WindowsController>().CloseAllWindows();
  EXPECT_TRUE(comesTo({0, 0, 0}));
}

TEST_F(StrangersDoves, WhoIsAwayComesBackOnlyWhileThePlayerIsThere) {
  SetType(EnemyActionType::Deferred);
  Board();
  EXPECT_FALSE(Bot());
  Leave();
  Play(25);
  EXPECT_FALSE(Bot());
  Get<ui::WindowsController>().CloseAllWindows();
  Board();
  Play(25);
  EXPECT_TRUE(Bot());
}

}  // namespace strangers_test
