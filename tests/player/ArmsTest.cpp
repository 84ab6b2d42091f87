#include <gtest/gtest.h>

#include "engine/base/Clock.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"
#include "game/core/Install.hpp"
#include "game/core/LevelManager.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/ArmsSwitcher.hpp"

namespace arms_test {

using namespace game;
using player::ArmsDrawer;

struct Arms : testing::Test {
  Arms() {
    engine::clock::Detach(engine::clock::kUnixEpoch);
    core::InstallCore(scene);
    scene.Bind<engine::AppPaused>();
    scene.BindInstance(engine::Asset<items::ArmsData>("ArmsData"));
    scene.Bind<player::ArmsSwitcherSignal>();
    view = engine::Instantiate(scene, *engine::FindTemplate("Player/FirstPersonCamera"));
    arms = view->FindBelow<ArmsDrawer>();
    Wait(0.1);
  }
  ~Arms() override {
    engine::World::Clear(true);
    engine::LastingValue::ResetAll();
    engine::clock::Reset();
  }

  static void Wait(double seconds) {
    for (int frame = 0; frame < seconds * 60; ++frame) {
      engine::clock::Advance(1 / 60.0);
      engine::World::FrameCallbacks();
      engine::World::Routines().ResumeAfterTicks();
      engine::AdvanceTweens();
      engine::World::LateFrameCallbacks();
      engine::World::EndFrame();
    }
  }
  void Hold(const std::string& tool) {
    arms->Disable();
    arms->Draw(tool);
    Wait(0.5);
  }
  /// The models that are seen.
  std::string Held() const {
    std::string held;
    for (const char* hand : {"Right", "Left"})
      for (const engine::Object* tool :
           arms->Owner().At("Lift/" + std::string(hand) + "/Use/Throw/Grip")->Children())
        if (tool->IsActiveItself() && tool->Name() != "Rope")
          held += tool->Name().substr(0, tool->Name().find('('));
    return held;
  }
  ArmsDrawer::Action Count() {
    return [this] { ++done; };
  }

  engine::Container scene;
  engine::Ref<engine::Object> view;
  engine::Ref<ArmsDrawer> arms;
  int done = 0;
};

TEST_F(Arms, ChangeToolsWhenNobodySees) {
  arms->Draw("Axe");
  Wait(0.1);
  EXPECT_EQ(Held(), "");
  Wait(0.2);
  EXPECT_EQ(Held(), "Axe");
  EXPECT_EQ(arms->CurrentUse(), "Axe");
  arms->Draw("Bow");  // the axe is still in use
  Wait(0.5);
  EXPECT_EQ(Held(), "Axe");
  Hold("Bow");
  EXPECT_EQ(Held(), "Bow");
  Hold("Plank");
  EXPECT_EQ(Held(), "Plank");
  EXPECT_FALSE(arms->Use(Count()));
  Hold("Hook");
  for (int frame = 0; frame < 4; ++frame) {  // as in each frame of swimming
    arms->Disable();
    arms->DisableCurrentObject();
    Wait(0.02);
  }
  EXPECT_EQ(Held(), "Hook") << "it sinks with the fist";
  Hold("");
  EXPECT_EQ(Held(), "");
}

TEST_F(Arms, LetABlowLandInItsTime) {
  Hold("Axe");
  EXPECT_TRUE(arms->UseWeapon("Axe", Count(), 2));
  EXPECT_FLOAT_EQ(ArmsDrawer::Delay, 0.9f);
  Wait(0.8);
  EXPECT_EQ(done, 0);
  EXPECT_TRUE(*ArmsDrawer::IsAnimate);
  Wait(0.15);
  EXPECT_EQ(done, 1);
  EXPECT_FALSE(*ArmsDrawer::IsAnimate);

  arms->UseWeapon("Axe", Count(), 2);
  Hold("Hammer");  // so the blow never lands
  Wait(1);
  EXPECT_EQ(done, 1);
  arms->UseWithAlwaysAction(Count());
  arms->Use("Axe", nullptr);
  Wait(1);
  EXPECT_EQ(done, 2);
}

TEST_F(Arms, PutTheToolAwayToPickSomethingUp) {
  Hold("Axe");
  arms->UseWeapon(
      "Axe", [] { FAIL(); }, 1);
  EXPECT_TRUE(arms->ShowPickUpAction(Count()));
  EXPECT_FALSE(arms->ShowPickUpAction([] { FAIL(); }));
  for (const int taken : {1, 2}) {  // the next thing needn't wait until the hand is back
    Wait(0.4);
    EXPECT_EQ(done, taken);
    EXPECT_EQ(Held(), "");
    EXPECT_TRUE(*ArmsDrawer::IsPickUpAction);
    if (taken == 1) EXPECT_TRUE(arms->ShowPickUpAction(Count()));
  }
  Wait(0.7);
  EXPECT_EQ(Held(), "Axe");
  EXPECT_FALSE(*ArmsDrawer::IsPickUpAction);

  arms->Disable();
  arms->Draw("Bow");
  Wait(0.1);
  EXPECT_TRUE(arms->ShowPickUpAction(Count())) << "while it changes tools";
  Wait(0.4);
  EXPECT_EQ(Held(), "");
  Wait(0.7);
  EXPECT_EQ(Held(), "Bow");
}

TEST_F(Arms, CarryAChestInsteadOfTools) {
  scene.Get<player::ArmsSwitcherSignal>().Fire(player::TypeArms::DublonChest2);
  EXPECT_FALSE(arms->Owner().IsActive());
  EXPECT_TRUE(view->Child("DublonChest2")->IsActive());
  scene.Get<player::ArmsSwitcherSignal>().Fire(player::TypeArms::Ordinary);
  EXPECT_TRUE(arms->Owner().IsActive());
}

}  // namespace arms_test
