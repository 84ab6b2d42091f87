// Sea chests: how often they come, and what becomes of one that finds no place.
#include <gmock/gmock.h>

#include "engine/graphics/Camera.hpp"
#include "game/core/Lessons.hpp"
#include "game/player/DublonChests.hpp"
#include "game/save/SaveGameManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;
using testing::StartsWith;

struct SeaChests : GameFixture {
  SeaChests() {
    Write("settings/PickableSpawner.json", R"({"Min": 100000, "Max": 100000, "MaxSpawnObjects": 100})");
    Write("settings/ExtraSettings.json", R"({"SpawnTimeSpecialChest1": [{"Tier": "Tier1", "Seconds": 3600}],
                                             "SpawnTimeSpecialChest2": [{"Tier": "Tier2", "Seconds": 5}]})");
    Start();
  }
  void Start() {
    Enter("Game");
    core::Lessons::TutorialDone = true;
    Get<core::CraftBuilding>().Listen(this, &SeaChests::OnBuild);
  }
  ~SeaChests() override { engine::AnySignal::Forget(static_cast<SeaChests*>(this), sizeof(SeaChests)); }
  void OnBuild(items::Cell* cell, std::function<void()> success, std::function<void()> cancel, bool) {
    placed = cell->Thing()->GetUid();
    onSuccess = success;
    onCancel = cancel;
  }
  static std::vector<std::string> Afloat() {
    std::vector<std::string> uids;
    for (const auto& item : Get<player::FloatingItemsManager>().Items)
      if (item && item->IsActive()) uids.push_back(item->Uid);
    return uids;
  }
  static void Take() {
    const auto& items = Get<player::FloatingItemsManager>().Items;
    const auto item =
        *std::find_if(items.begin(), items.end(), [](const auto& each) { return each->IsActive(); });
    const std::string uid = item->Uid;
    item->Owner().SetActive(false);
    Get<core::AddSpecialItem>().Fire(uid);
  }

  static std::vector<glm::vec3> Chests() {
    std::vector<glm::vec3> places;
    for (const auto& item : Get<player::FloatingItemsManager>().Items)
      if (item && item->IsActive() && item->Uid.starts_with("DublonChest"))
        places.push_back(item->Position());
    return places;
  }

  std::string placed;
  std::function<void()> onSuccess, onCancel;
};

TEST_F(SeaChests, ComeOneAtATimeAfterAWaitThatOutlivesTheGame) {
  Play(3.5);  // a coin comes after a second, unlike the chests
  EXPECT_THAT(Afloat(), ElementsAre("Dublon"));
  Play(20);
  EXPECT_THAT(Afloat(), ElementsAre("Dublon"));
  engine::clock::Advance(3500);
  Start();
  Play(1.5);
  EXPECT_THAT(Afloat(), Not(Contains(StartsWith("DublonChest"))));
  engine::clock::Advance(100);
  Play(1.5);
  EXPECT_THAT(Afloat(), Contains(StartsWith("DublonChest")));
}

TEST_F(SeaChests, FloatAgainWhenNoPlaceWasFound) {
  const auto afloat = [](const std::string& uid) {
    const auto all = Afloat();
    return std::count(all.begin(), all.end(), uid);
  };
  Play(0.1);
  Get<core::SpawnSpecialPickable>().Fire("DublonChest3", {0, 0, 0});
  auto& exe = Get<player::DublonChestExeOf<3>>();
  exe.ListenCancelOpen([](const std::string& uid) {
    Get<core::SpawnSpecialPickable>().Fire(uid, {1, -0.5f, 1});
  });
  Take();
  EXPECT_EQ(placed, "DublonChest3");
  EXPECT_FALSE(exe.IsActive());
  onCancel();
  EXPECT_TRUE(exe.IsActive());
  EXPECT_EQ(afloat("DublonChest3"), 1);
  Take();
  onSuccess();
  onCancel();
  EXPECT_EQ(afloat("DublonChest3"), 0);
}

TEST_F(SeaChests, FloatAgainAfterTheGameWasClosedWithOneInTheArms) {
  const auto chests = [] {
    const auto all = Afloat();
    return std::ranges::count(all, "DublonChest3");
  };
  const auto closeAndStart = [this] {
    Get<save::SaveGameManager>().Save(false, "test");
    Start();
    Play(1.5);
  };
  Play(0.1);
  Get<core::SpawnSpecialPickable>().Fire("DublonChest3", {0, 0, 0});
  Take();
  for (int starts = 0; starts < 2; ++starts) {
    closeAndStart();
    EXPECT_EQ(chests(), 1);
  }
  Take();
  onCancel();  // the player found no place for the chest
  closeAndStart();
  EXPECT_EQ(chests(), 1);
  Take();
  EXPECT_EQ(placed, "DublonChest3");
  onSuccess();
  onCancel();
  closeAndStart();
  EXPECT_EQ(chests(), 0);
}

TEST_F(SeaChests, ComeByAgainWhenTheyHaveDriftedAway) {
  Play(0.1);
  Get<core::SpawnSpecialPickable>().Fire("DublonChest3", {0, 0, 0});
  Take();
  onCancel();
  for (const auto& item : Get<player::FloatingItemsManager>().Items) item->Owner().SetActive(false);
  Play(1.5);
  EXPECT_THAT(Afloat(), ElementsAre("DublonChest3"));
}

TEST_F(SeaChests, FloatOnWhileAnotherOneIsInTheArms) {
  Play(0.1);
  for (const char* kind : {"DublonChest3", "DublonChest3", "DublonChest4"})
    Get<core::SpawnSpecialPickable>().Fire(kind, {0, 0, 0});
  for (int caught = 0; caught < 3; ++caught) Take();
  EXPECT_EQ(placed, "DublonChest3");
  EXPECT_THAT(Afloat(), ElementsAre("DublonChest3", "DublonChest4"));
  Get<save::SaveGameManager>().Save(false, "test");
  Start();
  Play(1.5);
  const std::vector<glm::vec3> places = Chests();
  ASSERT_EQ(places.size(), 3);
  for (int one = 0; one < 3; ++one)
    EXPECT_GT(glm::distance(places[one], places[(one + 1) % 3]), 2) << "the hook would take both";
}

}  // namespace
