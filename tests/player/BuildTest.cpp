// Building with the hammer, in the scene of the game.
#include "engine/graphics/Camera.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/hud/HudControls.hpp"
#include "game/hud/StationMarker.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/Build.hpp"
#include "game/player/Movement.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using construction::ReplaceSignals;

struct Building : GameFixture {
  Building() {
    Enter("Game");
    Play(0.5);
    Get<core::AlertsShow>().Listen(this, &Building::OnAlert);
  }
  ~Building() override { engine::AnySignal::Forget(static_cast<Building*>(this), sizeof(Building)); }
  void OnAlert(const std::string& uid) { alerts += uid + " "; }

  void Choose(const char* uid, int count, bool isStandard = true) {
    cell.Set(&Get<items::Items>().Get(uid), count);
    ReplaceSignals::IsEnoughResForBuild = true;
    ReplaceSignals::IsConditionsMet = true;
    Get<core::CraftBuilding>().Fire(
        &cell, [this] { ++built; }, [this] { ++cancelled; }, isStandard);
  }
  void Hit(const glm::vec3& place) {
    Get<core::PlayerLookAt>().Fire(place, 0.1f);
    Play(0.3);
    Get<player::ActivityController>().PressButton(0);
    Play(1.2);
  }
  bool IsBuilt(const char* uid, int count) {
    return Get<construction::NewBuildProxyHelper>().IsBuild(uid, count);
  }

  items::Cell cell;
  std::string alerts;
  int built = 0, cancelled = 0;
};

TEST_F(Building, GoesOnUntilAllStand) {
  Choose("WoodenFoundation", 2);
  Hit({4.5f, 0, 1.5f});
  EXPECT_EQ(built, 1);
  Hit({1.5f, 0, 1.5f});  // a floor stands there already
  EXPECT_EQ(alerts, "CantBuildHere ");
  EXPECT_EQ(cancelled, 1);
  Hit({4.5f, 0, 3});
  EXPECT_TRUE(IsBuilt("WoodenFoundation", 2));
  Hit({4.5f, 0, 0});
  EXPECT_EQ(built, 2);
}

TEST_F(Building, TakesABlowForEachPiece) {
  Choose("WoodenFoundation", 3);
  Get<player::ActivityController>().PressButton(0);
  Hit({4.5f, 0, 1.5f});  // before the first blow has landed
  EXPECT_EQ(built, 1);
}

TEST_F(Building, SaysThatNothingIsLeftOnlyWhenItIsSo) {
  core::Lessons::TutorialDone = true;
  int& dublons = Dublons();
  dublons = 80;  // the price of the second perch
  Choose("ParrotPerch", 1);
  Hit({1.5f, 0, 2.6f});
  EXPECT_EQ(built, 1);
  EXPECT_EQ(alerts, "");
  dublons = 10;
  Choose("ParrotPerch", 1);
  Hit({1.5f, 0, 0.4f});
  EXPECT_EQ(built, 2);
  EXPECT_EQ(alerts, "NotEnoughLogForBuild ");
}

TEST_F(Building, EndsWithAStation) {
  Choose("Campfire", 2);
  Hit({1.5f, 0, 2.6f});
  EXPECT_TRUE(IsBuilt("Campfire", 1));
  Hit({1.5f, 0, 0.4f});
  EXPECT_EQ(built, 1);
}

TEST_F(Building, PaysWithoutHidingTheMarksOfAWorkshop) {
  const std::pair<const char*, glm::vec3> workshops[] = {{"FishNet", {4.5f, 0, 1.5f}},
                                                         {"Furnace", {1.5f, 0, 2.6f}}};
  for (const auto& [uid, place] : workshops) {
    Choose(uid, 1);
    Hit(place);
    Get<core::ScreenMessage>().Fire({});
    Play(1);
    const engine::Object& mark = engine::World::FindAll<hud::StationMarker>().back()->Owner();
    const auto& prize = *Get<hud::UIHudControlsPanel>().Owner().At("ItemGet")->Find<engine::Rect>();
    for (const char* const part : {"Head", "Head/Face/Content/Time"}) {
      const glm::vec3 seen = engine::Camera::Main()->ToScreen(mark.At(part)->Position());
      EXPECT_NEAR(seen.x, prize.Middle().x, 1) << "the player looks at the " << uid;
      EXPECT_FALSE(prize.Contains(seen)) << uid;
    }
  }
}

TEST_F(Building, EndsWithoutAPieceForWhoeverReachesForATool) {
  Get<items::ContainersFactory>().Belt()->Cells()[1]->Put(Get<items::Items>().Get("Axe"), 1);
  Choose("Campfire", 1);
  Get<core::PlayerLookAt>().Fire({1.5f, 0, 2.6f}, 0.1f);
  Play(0.3);
  Get<player::ActivityController>().PressButton(1);
  Play(1.2);
  EXPECT_FALSE(IsBuilt("Campfire", 1));
  EXPECT_FALSE(ReplaceSignals::IsReplace);
}

TEST_F(Building, IsStruckByTheAxeOnlyWhereItIsSeen) {
  core::Lessons::TutorialDone = true;
  Get<items::ContainersFactory>().Belt()->Cells()[1]->Put(Get<items::Items>().Get("Axe"), 1);
  Get<construction::INewBuild>().Build({.Uid = "Furnace", .Position = {1.5f, 0, 3}});
  Get<player::Movement>().SetPosition({1.5f, 0.81f, 1.2f});
  const auto strike = [](const glm::vec3& place) {
    Get<core::PlayerLookAt>().Fire(place, 0.1f);
    Play(0.3);
    Get<player::ActivityController>().PressButton(1);
    Play(1.5);
    auto& dove = Get<construction::NewBuildProxyHelper>();
    int hits = 0;
    for (const auto& each : dove.GetAll()) hits += dove.GetHits(each.Value->InstanceId);
    return hits;
  };
  Get<player::ActivityController>().PressButton(1);  // takes the axe in hand
  Play(1);
  EXPECT_EQ(strike({1.95f, 1.35f, 3}), 0) << "beside the chimney";
  EXPECT_EQ(strike({1.5f, 0.7f, 2.5f}), 1);
}

TEST_F(Building, TellsWhoAskedForASpecialOneThatItIsOver) {
  Choose("Torchlight", 1, false);
  Hit({1.5f, 0, 2.6f});
  EXPECT_EQ(built, 1);
  EXPECT_EQ(cancelled, 1);
}

}  // namespace
