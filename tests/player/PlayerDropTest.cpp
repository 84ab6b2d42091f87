// What a dead player leaves behind, through restarts of the program.
#include <gmock/gmock.h>

#include "game/player/DropFromPlayerManager.hpp"
#include "game/story/StorySignals.hpp"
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
    for (const auto& [id, looted] : Get<world::DropContainerManager>().All()) tell(*looted.Box->ItemsToDrop);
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
    Get<DropFromPlayerManager>().OnFall({7, 2, 9});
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

  // Taken, but not yet stored: neither is the inventory that has it now.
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

TEST_F(PlayerDrop, IsGoneWhenItIsEmptyOrADayHasPassed) {
  Begin();
  DieAndWake();
  DieAndWake();
  const auto bundles = [this] { return Get<world::DropContainerManager>().All().size(); };
  EXPECT_EQ(bundles(), 2u);
  Get<world::DropContainerManager>().Destroy(Bundle());
  Game().Save(false, "test");
  Begin();
  EXPECT_EQ(bundles(), 1u);

  engine::clock::Advance(86'390);
  Get<DropFromPlayerManager>().Tick();
  EXPECT_EQ(bundles(), 1u);
  items::Cell& last = *Bundle().ItemsToDrop->Cells().back();
  for (const bool hasHook : {true, false}) {
    last.Set(hasHook ? &Get<items::Items>().Get("Hook") : nullptr, hasHook);
    Get<DropFromPlayerManager>().ChangeDrop(Bundle().Uid, *Bundle().ItemsToDrop);
    engine::clock::Advance(20);
    Get<DropFromPlayerManager>().Tick();
    EXPECT_EQ(bundles(), hasHook ? 1u : 0u) << "there is only one hook";
  }
}

TEST_F(PlayerDrop, WaitsWhereItHappened) {
  Begin();
  Get<DropFromPlayerManager>().OnFall({7, 2, 9});
  Get<core::CreateDropFromPlayer>().Fire(items::ItemsForAdd{{"Log", 2}});
  const auto seenAt = [this](core::MapPoint place) {
    Get<core::IDataService>().SetObject("Map.Position", core::PlayerPosition{{place}, {}});
    Get<map::PlayerPositionManager>().Load();
    Get<core::ChangePositionForDropFromPlayer>().Fire();
    return Get<world::DropContainerManager>().All().size();
  };
  EXPECT_EQ(seenAt({core::MapPointType::Island, 4}), 0u);
  EXPECT_EQ(seenAt({core::MapPointType::PlayerAnchor, 1}), 1u);
  EXPECT_TRUE(Get<DropFromPlayerManager>().LiesAt({core::MapPointType::PlayerAnchor, 1}));
  EXPECT_FALSE(Get<DropFromPlayerManager>().LiesAt({core::MapPointType::Island, 4}));

  struct Marks {
    void Add(std::shared_ptr<hud::Marker> mark) { places.push_back(mark->Position); }
    std::vector<glm::vec3> places;
  } marks;
  Get<hud::ListenMarker>().Listen(&marks, &Marks::Add);
  body->SetPosition({3, 1, 5});
  Get<story::BunkerStart>().Fire(true, "Bunker1");
  Get<map::PlayerPositionManager>().InBunker = true;
  Get<DropFromPlayerManager>().OnFall({7, 102, 9});
  Get<core::CreateDropFromPlayer>().Fire(items::ItemsForAdd{{"Rope", 1}});
  Get<story::BunkerStart>().Fire(true, "Bunker1");
  EXPECT_EQ(Things().substr(Things().find('|')), "|Rope:1 ");
  EXPECT_EQ(engine::World::FindAll<PlayerDropPrefab>().back()->Owner().Position(), glm::vec3(7, 102, 9));
  Get<story::BunkerStart>().Fire(false, "Bunker1");
  EXPECT_EQ(Things().substr(Things().find('|')), "|Log:2 ");
  EXPECT_THAT(marks.places, testing::Contains(glm::vec3(3, 2.6f, 5))) << "the door";
}

TEST_F(PlayerDrop, LiesOnTheFloorThatIsBuiltOverIt) {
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
}

}  // namespace player_drop_test
