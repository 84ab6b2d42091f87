// An afternoon with the rod, in the scene of the game.
#include <gmock/gmock.h>

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Template.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/Fishing.hpp"
#include "game/startup/PauseWindow.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

struct Afternoon : GameFixture {
  Afternoon() {
    Write("settings/PickableSpawner.json", R"({"Min": 1000, "Max": 1000})");
    Enter("Game");
    belt = Get<items::ContainersFactory>().Belt();
    belt->Clear(true);
    belt->Cells()[0]->Put(Get<items::Items>().Get("FishingRod"), 1);
    Play(0.1);
    Get<player::Movement>().SetPosition({0, 0.81f, 1.9f});
    Look({0, -0.1f, 1});
    Play(1);
    Get<core::AlertsShow>().Listen(this, &Afternoon::OnAlert);
    Get<core::AddItemGroup>().Listen(this, &Afternoon::OnAdd);
  }
  ~Afternoon() override { engine::AnySignal::Forget(static_cast<Afternoon*>(this), sizeof(Afternoon)); }

  void OnAlert(const std::string& uid) { alerts.push_back(uid); }
  void OnAdd(const items::AddItemData& data) { caught += data.Placement == "fishing"; }

  static void Look(const glm::vec3& way) {
    const auto& movement = Get<player::Movement>();
    Get<core::PlayerLookAt>().Fire(movement.CameraPosition() + way * 10.f, 0);
    Play(0.1);
  }
  static void Press() { Get<player::ActivityController>().PressButton(0); }
  static bool IsOut() { return Get<player::FishingDrawer>().IsFishing(); }
  static bool Bites() { return IsOut() && Get<player::Fishing>().IsUse(); }
  static void Cast() {
    Press();
    Play(1.5);
  }
  int Wear() const { return 40 - belt->Cells()[0]->Durability(); }

  std::shared_ptr<items::IStorage> belt;
  std::vector<std::string> alerts;
  int caught = 0;
};

TEST_F(Afternoon, TheFirstFishWaitsForThePull) {
  Cast();
  ASSERT_TRUE(IsOut());
  EXPECT_FALSE(Bites());
  Play(12);
  EXPECT_TRUE(Bites());
  Press();
  Press();  // a second pull does nothing
  Play(0.8);
  EXPECT_EQ(caught, 0);
  Play(0.3);
  EXPECT_EQ(caught, 1);
  EXPECT_THAT(alerts, ElementsAre("FishingSuccess"));
  EXPECT_EQ(Wear(), 1);
  EXPECT_FALSE(IsOut());
  EXPECT_EQ(Get<core::StatisticsManager>().Get("player.fishCaught"), 1);
}

TEST_F(Afternoon, WhoPullsTooEarlyGoesHome) {
  Cast();
  Press();
  Play(1.1);
  EXPECT_THAT(alerts, ElementsAre("FishingEscape"));
  EXPECT_EQ(caught, 0);
  EXPECT_EQ(Wear(), 1);
  EXPECT_FALSE(IsOut());
}

TEST_F(Afternoon, OldHandsHaveToWatch) {
  Get<core::StatisticsManager>().OnInc("player.fishCaught");
  Get<core::StatisticsManager>().OnInc("player.fishCaught");
  Cast();
  std::vector<double> bites;  // how long each bite lasts, in seconds
  bool bit = false;
  for (double time = 0; time < 90; time += 0.02) {
    Play(0.02);
    if (Bites() && !bit) bites.push_back(0);
    if ((bit = Bites())) bites.back() += 0.02;
  }
  EXPECT_GT(bites.size(), 5);
  EXPECT_GT(*std::ranges::min_element(bites), 2);  // time to see the bite, press, and pull a second later
}

TEST_F(Afternoon, TheLineComesInWithoutACatch) {
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"a swim", [] { Get<core::Swimming>().Fire(true), Get<core::Swimming>().Fire(false); }},
      {"a journey", [] { core::kPlayerPosition.Own(Get<core::ObserverManager>())->SetValue({}); }},
      {"a window", [] { Get<ui::WindowsController>().Window<startup::PauseManager>().Fire(); }},
      {"the other hand", [] { Get<player::ArmsDrawer>().ShowPickUpAction({}); }}};
  for (const auto& [name, end] : ends) {
    Cast();
    Play(4);
    EXPECT_TRUE(IsOut()) << name;
    end();
    Play(1.5);
    EXPECT_FALSE(IsOut()) << name;
    Get<core::OnBackFull>().Fire();
    Play(1.5);
  }
  EXPECT_EQ(caught + Wear(), 0);
  Cast();
  EXPECT_TRUE(IsOut());
}

TEST_F(Afternoon, PlanksHoldNoFish) {
  Look({0, -1, -0.4f});
  Cast();
  EXPECT_THAT(alerts, ElementsAre("RodNotEnoughDistance"));
  EXPECT_FALSE(IsOut() || Get<player::Fishing>().IsUse());
}

TEST_F(Afternoon, AllWatersHoldFish) {
  const std::pair<const char*, glm::vec3> waters[] = {
      {"strangers", {400, 0, 400}}, {"an island", {0, 0, -570}}, {"beyond all seas", {5000, 0, 0}}};
  for (const auto& [name, place] : waters) {
    engine::Copy(*engine::FindTemplate("Construction/ThatchFoundation.0")).SetPosition(place);
    Get<player::Movement>().SetPosition(place + glm::vec3(0, 0.81f, 0));
    Look({0, -0.1f, 1});
    Cast();
    Play(5);
    EXPECT_EQ(IsOut(), place.x < 1000) << name;
    Get<core::DisableFishing>().Fire();
    Play(1);
  }
}

}  // namespace
