// What dead players and beasts leave behind, through restarts of the program.
#include <gmock/gmock.h>

#include "game/core/StorySignals.hpp"
#include "game/player/DropFromPlayerManager.hpp"
#include "game/world/ContainersSaver.hpp"
#include "tests/save/LifeFixture.hpp"

namespace player_drop_test {

using namespace game;
using player::DropFromPlayerManager;
using player::PlayerDropPrefab;

struct PlayerDrop : LifeFixture {
  /// The things of the inventory, and behind a bar those on the ground.
  std::string Things() {
    std::string things;
    const auto tell = [&](const items::IStorage& storage) {
      for (const items::CellRef& cell : storage.Cells())
        if (cell->Thing()) things += cell->Thing()->GetUid() + ":" + std::to_string(cell->Quantity()) + " ";
    };
    tell(*Get<items::ContainersFactory>().Belt());
    tell(*Get<items::ContainersFactory>().Backpack());
    things += "|";
    for (const auto& [id, lootable] : Get<world::DropContainerManager>().All())
      tell(*lootable.Box->ItemsToDrop);
    return things;
  }
  void Begin() {
    Start();
    Get<DropFromPlayerManager>();
    Game().Load();
  }
  void DieAndWake() {
    const auto belt = Get<items::ContainersFactory>().Belt(),
               backpack = Get<items::ContainersFactory>().Backpack();
    for (const auto& storage : {belt, backpack}) storage->Clear(true);
    const auto put = [this](items::IStorage& storage, int cell, const char* uid, int count) {
      storage.Cells()[cell]->Set(&Get<items::Items>().Get(uid), count);
    };
    put(*belt, 0, "Hook", 1);
    put(*belt, 1, "Club", 1);
    put(*backpack, 0, "Log", 4);
    put(*backpack, 1, "KeyCard", 1);
    Player().IsDie = true;
    Player().RespawnType = save::RespawnType::Free;
    Get<DropFromPlayerManager>().OnPlayerDeath({7, 2, 9});
    Game().Save(true, "onDie");
    Begin();
  }
  world::Container& Bundle() { return *Get<world::DropContainerManager>().All().begin()->second.Box; }
};

TEST_F(PlayerDrop, IsThereOnceWheneverTheGameEnds) {
  Begin();
  DieAndWake();
  const std::string all = "Hook:1 KeyCard:1 |Log:4 Club:1 ";
  EXPECT_EQ(Things(), all);
  const glm::vec3 place = engine::World::Find<PlayerDropPrefab>()->Owner().Position();
  EXPECT_EQ(glm::vec2(place.x, place.z), glm::vec2(7, 9));
  Begin();
  EXPECT_EQ(Things(), all);

  // The logs are taken, but neither the drop nor the inventory is stored yet.
  Bundle().ItemsToDrop->Find("Log")->Remove(3);
  Get<items::ContainersFactory>().Backpack()->Cells()[0]->Set(&Get<items::Items>().Get("Log"), 3);
  run->Get<core::IDataService>().Save(false);
  Begin();
  EXPECT_EQ(Things(), all);
  Bundle().ItemsToDrop->Find("Log")->Remove(3);
  Get<items::ContainersFactory>().Backpack()->Cells()[0]->Set(&Get<items::Items>().Get("Log"), 3);
  Game().Save(false, "test");
  Begin();
  EXPECT_EQ(Things(), "Hook:1 Log:3 KeyCard:1 |Log:1 Club:1 ");
}

TEST_F(PlayerDrop, IsGoneWhenItIsEmptyOrAWeekHasPassed) {
  Begin();
  DieAndWake();
  DieAndWake();
  const auto bundles = [this] { return Get<world::DropContainerManager>().All().size(); };
  EXPECT_EQ(bundles(), 2u);
  Get<world::DropContainerManager>().Destroy(Bundle());
  Game().Save(false, "test");
  Begin();
  EXPECT_EQ(bundles(), 1u);

  const auto wait = [this](int days) {
    for (; days > 0; --days) {
      engine::clock::Advance(86'400);
      Get<DropFromPlayerManager>().Tick();
    }
  };
  engine::clock::Set(engine::clock::Utc() + 300 * engine::clock::kTicksPerDay);
  wait(5);
  EXPECT_EQ(bundles(), 1u) << "the clock was turned on";
  items::Cell& last = *Bundle().ItemsToDrop->Cells().back();
  for (const bool hasHook : {true, false}) {
    last.Set(hasHook ? &Get<items::Items>().Get("Hook") : nullptr, hasHook);
    wait(2);
    EXPECT_EQ(bundles(), hasHook ? 1u : 0u) << "there is only one hook";
  }
}

TEST_F(PlayerDrop, WaitsWhereItHappened) {
  Begin();
  Get<DropFromPlayerManager>().OnPlayerDeath({7, 2, 9});
  Get<core::CreateDropFromPlayer>().Fire(items::ItemsForAdd{{"Log", 2}});
  const auto seenAt = [this](core::MapPoint place) {
    Get<core::IDataService>().SetObject("Map.Position", core::PlayerPosition{{place}, {}});
    Get<map::PlayerPositionManager>().Load();
    Get<core::ChangePositionForDropFromPlayer>().Fire();
    return Get<world::DropContainerManager>().All().size();
  };
  EXPECT_EQ(seenAt({core::MapPointType::Island, 4}), 0u);
  EXPECT_EQ(seenAt({core::MapPointType::PlayerAnchor, 1}), 1u);
  EXPECT_TRUE(Get<DropFromPlayerManager>().HasPlayerDropAt({core::MapPointType::PlayerAnchor, 1}));
  EXPECT_FALSE(Get<DropFromPlayerManager>().HasPlayerDropAt({core::MapPointType::Island, 4}));

  struct Marks {
    void Add(std::shared_ptr<hud::Marker> mark) { places.push_back(mark->Position); }
    std::vector<glm::vec3> places;
  } marks;
  Get<hud::ListenMarker>().Listen(&marks, &Marks::Add);
  body->SetPosition({3, 1, 5});
  Get<core::BunkerStart>().Fire(true, "Bunker1");
  Get<map::PlayerPositionManager>().InBunker = true;
  Get<DropFromPlayerManager>().OnPlayerDeath({7, 102, 9});
  Get<core::CreateDropFromPlayer>().Fire(items::ItemsForAdd{{"Rope", 1}});
  Get<core::BunkerStart>().Fire(true, "Bunker1");
  EXPECT_EQ(Things().substr(Things().find('|')), "|Rope:1 ");
  EXPECT_EQ(engine::World::FindAll<PlayerDropPrefab>().back()->Owner().Position(), glm::vec3(7, 102, 9));
  Get<core::BunkerStart>().Fire(false, "Bunker1");
  EXPECT_EQ(Things().substr(Things().find('|')), "|Log:2 ");
  Get<core::BunkerStart>().Fire(true, "LakeBunker");
  EXPECT_EQ(Things().substr(Things().find('|')), "|") << "that is another cellar";
  EXPECT_THAT(marks.places, testing::Contains(glm::vec3(3, 2.6f, 5))) << "the door";
}

struct OlderSave {
  std::vector<player::DropFromPlayerValue> Drops;
  FIELDS(OlderSave, Drops)
};

/// Older saves tell only that a drop lies in a bunker, later ones also before which door the player had
/// stood.
TEST_F(PlayerDrop, IsFoundInTheBunkerOfAnOlderSave) {
  Begin();
  for (const auto& [door, found] :
       {std::pair(glm::vec3(0), "|Rope:1 "), {{4, 0, 6}, "|Rope:1 "}, {{50, 0, 5}, "|"}}) {
    Get<core::IDataService>().SetObject("drops.from.player",
                                        OlderSave{{{.Id = 1,
                                                    .Position = {7, 102, 9},
                                                    .Point = {core::MapPointType::PlayerAnchor, 1},
                                                    .Items = {{"Rope", 1}},
                                                    .TimeCreate = 1,
                                                    .InBunker = true,
                                                    .Door = door}}});
    EnterScene();
    body->SetPosition({3, 1, 5});
    Get<DropFromPlayerManager>().Tick();
    Get<core::BunkerStart>().Fire(true, "Bunker1");
    EXPECT_EQ(Things().substr(Things().find('|')), found) << door.x;
  }
}

/// Enemies' loot goes when the boxes of their island are filled again.
TEST_F(PlayerDrop, OfABeastWaitsUntilTheIslandIsFullAgain) {
  Begin();
  const auto lie = [](int id, const char* enemy) {
    return player::DropFromPlayerValue{.Id = id,
                                       .Point = {core::MapPointType::Island, 4},
                                       .Items = {{"Hide", 2}, {"Axe", 1, 7}},
                                       .Enemy = enemy,
                                       .Own = {{"Axe", 1, 7}}};
  };
  Get<core::IDataService>().SetObject("drops.from.player", OlderSave{{lie(1, "BoarDrop"), lie(2, "")}});
  EnterScene();
  Begin();
  const auto kept = [this] {
    Game().Save(false, "test");
    std::string kept;
    for (const auto& drop : Get<core::IDataService>().GetObject("drops.from.player", OlderSave()).Drops)
      kept += drop.Enemy + std::to_string(drop.Items.size()) + " ";
    return kept;
  };
  Get<world::PlaceRefilled>().Fire("1.3");
  EXPECT_EQ(kept(), "BoarDrop2 2 ");
  Get<world::PlaceRefilled>().Fire("1.4");
  EXPECT_EQ(kept(), "BoarDrop1 2 ");
}

TEST_F(PlayerDrop, LiesOnWhatThePlayerStoodOn) {
  Begin();
  Get<DropFromPlayerManager>().OnPlayerDeath({7, 5, 9});
  Get<core::CreateDropFromPlayer>().Fire(items::ItemsForAdd{{"Log", 2}});
  float height = 0;
  for (const char* const layer : {"Foundation", "Station", "Wall", "Enemy", "Ignore Raycast"}) {
    engine::Object& thing = engine::Object::Make(layer);
    thing.SetLayer(engine::LayerNumber(layer));
    thing.SetPosition({7, ++height, 9});
    thing.Add<engine::BoxCollider>().SetSize({2, 0.2f, 2});
    Get<core::ChangePositionForDropFromPlayer>().Fire();
    EXPECT_NEAR(engine::World::FindAll<PlayerDropPrefab>().back()->Owner().Position().y,
                std::min(height, 3.f) + 0.1f, 1e-3f)
        << layer;
  }
}

TEST_F(PlayerDrop, HangsOverNoEdge) {
  Begin();
  constexpr glm::vec3 kDove(9, 0, 0);
  for (const glm::vec3& middle : {glm::vec3(0, 0.2f, 0), {0, 0.2f, 3}, {1.5f, 2.4f, 0}}) {  // around a hole
    engine::Object& floor = engine::Object::Make("Floor");
    floor.SetLayer(engine::LayerNumber("Foundation"));
    floor.SetPosition(kDove + middle);
    floor.Add<engine::BoxCollider>().SetSize({1.5f, 0.2f, 1.5f});
  }
  struct {
    glm::vec3 fall;
    float height;
    const char* where;
  } const falls[] = {{{0, 1, 0}, 0.3f, "in the middle"},
                     {{-0.7f, 1, 0}, 0.3f, "at the edge"},
                     {{-0.7f, 1, -0.7f}, 0.3f, "in a corner"},
                     {{-0.8f, 1, 0}, 0, "just beyond the edge"},
                     {{-0.8f, 1, -0.8f}, 0, "beyond the corner"},
                     {{-0.8f, -0.6f, 0}, 0, "in the sea"},
                     {{0, 1, 0.8f}, 0, "in a hole"},
                     {{1.5f, 3.3f, 0.7f}, 2.5f, "upstairs"},
                     {{0.7f, 3.3f, 0}, 0.3f, "off the stairs"},
                     {{0.7f, 1, 0}, 0.3f, "below them"}};
  for (const auto& [fall, height, where] : falls) {
    Get<DropFromPlayerManager>().OnPlayerDeath(kDove + fall);
    Get<core::CreateDropFromPlayer>().Fire(items::ItemsForAdd{{"Log", 2}});
    Get<core::ChangePositionForDropFromPlayer>().Fire();
    const glm::vec3 place = engine::World::FindAll<PlayerDropPrefab>().back()->Owner().Position();
    EXPECT_NEAR(place.y, height, 1e-3f) << where;
    for (const glm::vec3& side : {glm::vec3(0.4f, 0, 0), {-0.4f, 0, 0}, {0, 0, 0.4f}, {0, 0, -0.4f}}) {
      const auto ground = PlayerDropPrefab::GroundBelow(place + side);
      EXPECT_NEAR(ground ? ground->y : player::SeaLevel(), height, 1e-3f) << where;
    }
  }
}

TEST_F(PlayerDrop, LiesOnARidgeAlsoAfterALongFall) {
  Begin();
  engine::Object& ridge = engine::Object::Make("Ridge");
  ridge.SetLayer(engine::LayerNumber("Island"));
  ridge.SetAngles({40, 0, 45});
  ridge.Add<engine::BoxCollider>().SetSize({6, 6, 12});
  for (const float height : {5.6f, 30.f}) {
    Get<DropFromPlayerManager>().OnPlayerDeath({0, height, 0});
    Get<core::CreateDropFromPlayer>().Fire(items::ItemsForAdd{{"Log", 2}});
    Get<core::ChangePositionForDropFromPlayer>().Fire();
    const glm::vec3 place = engine::World::FindAll<PlayerDropPrefab>().back()->Owner().Position();
    const auto ground = PlayerDropPrefab::GroundBelow({place.x, 8, place.z});
    EXPECT_NEAR(place.y, ground ? ground->y : 0, 1e-3f) << height;
  }
}

TEST_F(PlayerDrop, LiesOnWhatIsBuiltOverIt) {
  Begin();
  DieAndWake();
  const engine::Object& bundle = engine::World::Find<PlayerDropPrefab>()->Owner();
  EXPECT_EQ(bundle.Position(), glm::vec3(7, 0, 9));
  engine::Object& floor = engine::Object::Make("Floor");
  floor.SetLayer(engine::LayerNumber("Foundation"));
  floor.SetPosition({7, 0.25f, 9});
  floor.Add<engine::BoxCollider>().SetSize({1.5f, 0.1f, 1.5f});
  Get<construction::BuildNow>().Fire(floor, {});
  EXPECT_NEAR(bundle.Position().y, 0.3f, 1e-3f);
  engine::Object& furnace = engine::Object::Make("Furnace");
  furnace.SetLayer(engine::LayerNumber("Station"));
  furnace.SetPosition({7, 1.05f, 9});
  furnace.Add<engine::BoxCollider>().SetSize({1, 1.5f, 1});
  Get<construction::BuildNow>().Fire(furnace, {});
  EXPECT_NEAR(bundle.Position().y, 1.8f, 1e-3f);
  furnace.DestroyNow();
  Get<DropFromPlayerManager>().Tick();
  EXPECT_NEAR(bundle.Position().y, 0.3f, 1e-3f);
}

}  // namespace player_drop_test
