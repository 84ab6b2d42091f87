// One throw after the other, in the scene of the game.
#include <gmock/gmock.h>

#include "engine/graphics/Camera.hpp"
#include "engine/scene/World.hpp"
#include "game/player/FloatingItemsManager.hpp"
#include "game/player/Hook.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using engine::Object;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

struct Throwing : GameFixture {
  Throwing() {
    Write("settings/PickableSpawner.json", R"({"Min": 1000, "Max": 1000})");
    Write("settings/FloatingItemsManager.json", R"({"Speed": [0, 0, 0]})");
    Enter("Game");
    Get<core::AddItemGroup>().Listen(this, &Throwing::OnAdd);
    Get<core::AddSpecialItem>().Listen(this, &Throwing::OnSpecial);
    Get<core::StatisticsHappened>().Listen(this, &Throwing::OnHappened);
    Get<core::StatisticsAdd>().Listen(this, &Throwing::OnStatistics);
    Get<core::AlertsShow>().Listen(this, &Throwing::OnAlert);
    Play(0.1);
    Get<player::ArmsDrawer>().Draw("Hook");
    Hook();
    eyes = &engine::Camera::Main()->Owner();
  }
  ~Throwing() override { engine::AnySignal::Forget(static_cast<Throwing*>(this), sizeof(Throwing)); }

  void OnAdd(const items::AddItemData& data) {
    for (const auto& item : data.Items.Items) told.push_back("item " + item.Uid);
  }
  void OnSpecial(const std::string& uid) { told.push_back("special " + uid); }
  void OnHappened(const std::string& key, int) {
    if (key == "hook.drop" || key.starts_with("hook.take.")) told.push_back(key);
  }
  void OnStatistics(const std::string& key, double value) { counted[key] += value; }
  void OnAlert(const std::string& uid) { told.push_back(uid); }

  player::IActivity& Hook() { return Get<player::Hook>(); }
  player::HookDrawer& Rope() { return Get<player::HookDrawer>(); }
  bool IsInUse() { return core::kUseActivity.Read(Get<core::ObserverManager>())->Value(); }
  /// Something of this kind so far ahead of the eyes.
  Object& Put(const std::string& kind, float ahead) {
    auto& object =
        *Get<player::PickableSpawner>().InstantiateItem(*Get<items::ItemGenerator>().Get(kind), true);
    const glm::vec3 way = eyes->Forward();
    object.SetPosition(eyes->Position() * glm::vec3(1, 0, 1) +
                       glm::normalize(glm::vec3(way.x, 0, way.z)) * ahead +
                       glm::vec3(0, object.Position().y, 0));
    return object;
  }
  void Throw() {
    Hook().Act(&Get<items::Items>().Get("Hook"));
    Play(0.6);  // until the hook has left the hand
  }

  Object* eyes;
  std::vector<std::string> told;
  std::map<std::string, double> counted;
};

TEST_F(Throwing, HaulsInWhatLiesOnTheWay) {
  Put("Log", 8);
  Put("Dublon", 6);
  Put("Plank", 60);
  Throw();
  EXPECT_TRUE(IsInUse());
  EXPECT_TRUE(Rope().IsFlying());
  Play(2);
  EXPECT_GT(counted["hook.dropDistance"], 9);
  EXPECT_EQ(counted["container.collected.any"], 0);
  Play(4);
  EXPECT_THAT(told, ElementsAre("hook.drop", "hook.take.2", "special Dublon", "item Log"));
  EXPECT_EQ(counted["container.collected.any"], 1);
  EXPECT_FALSE(IsInUse() || Rope().IsFlying());

  told.clear();
  Throw();
  Play(6);
  EXPECT_THAT(told, ElementsAre("hook.drop", "hook.take.0"));
}

TEST_F(Throwing, EveryCatchComesOnTheHookAndOverThePlanks) {
  engine::Asset<player::FloatingItemsManager::Settings>("FloatingItemsManager").Speed = {0, 0, 1};
  const Object& hook = *Rope().Owner().At("Load/Look");
  for (const std::string& kind : Get<items::ItemGenerator>().GetPickableUids()) {
    const engine::Ref<Object> other = Put("Log", 9), thing = Put(kind, 8);
    Throw();
    while (Rope().IsFlying() && thing->Find<player::PickableComponent>()->IsPickable) Play(0.02);
    Play(0.4);  // the catch comes to the hook
    float height = 0;
    while (Rope().IsFlying()) {
      for (const auto& caught : {thing, other}) {
        const Object& look = *caught->Child("Look");
        EXPECT_NEAR(glm::distance(look.Position(), hook.Position()), 0, 0.2) << kind;
        EXPECT_GT((look.Rotation() * glm::vec3(0, 1, 0)).y, 0.8) << kind << " tips over";
      }
      height = thing->Position().y;
      Play(0.02);
    }
    EXPECT_GT(height, 0) << kind;
    Play(0.5);
  }
}

TEST_F(Throwing, TheFirstLessonsCatchIsTold) {
  Put("Log", 8);
  engine::World::Find<player::PickableComponent>()->SetUid("TutorialBox");
  Throw();
  Play(6);
  EXPECT_THAT(engine::Scenes::RunServices().Get<engine::ServiceStubs>().Notes(),
              Contains(testing::HasSubstr("box.done")));
}

TEST_F(Throwing, MissesWhatIsNoWater) {
  Object& wall = Object::Make("Wall");
  wall.SetPosition(eyes->Position() + eyes->Forward() * 3.f);
  wall.Add<engine::BoxCollider>().SetSize({4, 4, 1});
  Throw();
  Play(1);
  EXPECT_THAT(told, ElementsAre("hook.drop", "hook.take.0", "HookNotEnoughDistance"));
  EXPECT_FALSE(IsInUse());
}

TEST_F(Throwing, SwimmersReelInAtOnceAndThrowNothing) {
  Put("Log", 12);
  Throw();
  Play(2.5);
  Get<core::Swimming>().Fire(true);
  EXPECT_THAT(told, Contains("item Log"));
  EXPECT_FALSE(IsInUse());
  Hook().Act(&Get<items::Items>().Get("Hook"));
  EXPECT_FALSE(IsInUse());
}

TEST_F(Throwing, PuttingTheHookAwayLosesNoCatch) {
  Put("Log", 12);
  Throw();
  Play(2.5);
  Rope().HookDefaulState();  // as the recipes do when they open
  Hook().Disable();
  EXPECT_THAT(told, Contains("item Log"));
}

TEST_F(Throwing, WhoReachesForSomethingElseHasLetGo) {
  for (const double out : {0.1, 2.5}) {  // the hook flies, or is hauled in
    Throw();
    Play(out);
    bool isReached = false;
    Get<player::ArmsDrawer>().ShowPickUpAction([&] { isReached = true; });
    Play(2);
    EXPECT_TRUE(isReached);
    EXPECT_FALSE(IsInUse() || Rope().IsFlying());
    told.clear();
    Throw();
    EXPECT_THAT(told, Contains("hook.drop"));
    Play(6);
  }
}

TEST_F(Throwing, UnderAttackItStrikes) {
  Get<core::SharkAttacked>().Fire(true);
  Throw();
  EXPECT_THAT(told, Not(Contains("hook.drop")));
  Get<core::SharkAttacked>().Fire(false);
  Play(1);
  Throw();
  EXPECT_THAT(told, Contains("hook.drop"));
}

TEST_F(Throwing, AThrowThatNeverCameIsOverWithTheNextPress) {
  const auto& hook = Get<items::Items>().Get("Hook");
  Get<player::ArmsDrawer>().Owner().Find<engine::Animator>()->SetEnabled(false);
  Hook().Act(&hook);
  Play(3);
  EXPECT_TRUE(IsInUse());
  Hook().Act(&hook);
  EXPECT_FALSE(IsInUse());
  Rope().Drop("Hook");  // the hand lets go too late
  EXPECT_FALSE(Rope().Owner().IsActiveItself());
}

}  // namespace
