// Tutorials that lead a hand through windows, and the cells that show by themselves what is to be dragged.
#include "engine/input/Input.hpp"
#include "engine/scene/World.hpp"
#include "game/quests/InteractableStarter.hpp"
#include "game/quests/InteractableTutorial.hpp"
#include "game/stations/ManufactureManager.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "tests/stations/Homestead.hpp"

namespace tutorials_test {

using namespace game;
using namespace game::quests;

const Select kFirst{"Main.Hud", "Belt1"}, kSecond{"Main.Hud", "Belt2"}, kClose{"Main.Craft", "Close"};

struct Tutorials : Homestead {
  Tutorials() { Play(0.5); }
  ~Tutorials() override { engine::Input::ReleaseAll(); }

  /// What the hand points at.
  static std::string Hand() {
    Play(0.1);
    for (auto* const hand : engine::World::FindAll<InteractableSelecter>())
      if (hand->Target()) return hand->Target()->Path() + "." + hand->Target()->ComponentUid();
    return "";
  }
  static glm::vec2 PlaceOf(const Select& what) {
    return Get<InteractableInterface::InteractableManager>()
        .GetComponentTransform(what.Path, what.ComponentUid)
        ->Find<engine::Rect>()
        ->Middle();
  }
  static void Drag(const Select& from, const Select& to) {
    engine::Input::PressFinger(0, PlaceOf(from), true);
    Play(0.1);
    engine::Input::MoveFinger(0, PlaceOf(to));
    Play(0.1);
    engine::Input::PressFinger(0, PlaceOf(to), false);
    Play(0.1);
  }
  static void Tap(const Select& what) { Drag(what, what); }
  static Select Pressed() {
    return InteractableInterface::kComponentClicked.Read(Get<core::ObserverManager>())->Value();
  }
  static void Want(const Select& what) {
    Get<InteractableInterface::RegisterInteractable>().Fire(what.Path, what.ComponentUid);
  }
  static void OpenCrafting() {
    Get<ui::WindowsController>().Window<windows::CraftingStudiedManager, windows::CraftOpenValue>().Fire({});
  }
};

TEST_F(Tutorials, PointAtTheFirstThingWantedInTheWindowInFront) {
  Want(kClose);
  Want({"Main.Hud", "Nothing of this name"});
  Want(kSecond);
  Want(kFirst);
  EXPECT_EQ(Hand(), "Main.Hud.Belt2");
  OpenCrafting();
  EXPECT_EQ(Hand(), "Main.Craft.Close");
  Get<core::OnBack>().Fire();
  EXPECT_EQ(Hand(), "Main.Hud.Belt2");
  Get<InteractableInterface::UnregisterInteractable>().Fire("Main.Hud", "Belt2");
  EXPECT_EQ(Hand(), "Main.Hud.Belt1");
  Get<InteractableInterface::DeselectComponentNow>().Fire("Main.Hud.Belt1");
  EXPECT_EQ(Hand(), "");
}

TEST_F(Tutorials, GoOnWithEveryPressAndAfterARestart) {
  Get<RegisterTutorialStep>().Fire(
      "TutorialBelt", {{.MainSteps = {kFirst, kFirst, kSecond}}, {.MainSteps = {kSecond, kFirst}}});
  EXPECT_EQ(Hand(), "Main.Hud.Belt1");
  Tap(kFirst);
  Tap(kFirst);
  EXPECT_EQ(Hand(), "Main.Hud.Belt2");
  Tap(kSecond);

  Get<save::SaveGameManager>().Save(false, "test");
  Enter("Game");
  Play(0.5);
  EXPECT_EQ(Hand(), "Main.Hud.Belt2") << "the second group begins";
  Tap(kSecond);
  EXPECT_EQ(Hand(), "Main.Hud.Belt1");
  for (const char* const key : {"2", "1"}) {  // only the key of what the hand points at counts
    EXPECT_EQ(Hand(), "Main.Hud.Belt1");
    engine::Input::PressKey(key, true);
    Play(0.1);
    engine::Input::ReleaseAll();
  }
  EXPECT_EQ(Hand(), "");
}

TEST_F(Tutorials, GoOnFromAGroupThatOnlyLeadsThere) {
  Get<RegisterTutorialStep>().Fire("TutorialBelt", {{.SupportSteps = {kFirst}}, {.MainSteps = {kSecond}}});
  EXPECT_EQ(Hand(), "Main.Hud.Belt1");
  Tap(kFirst);
  EXPECT_EQ(Hand(), "Main.Hud.Belt2");
}

TEST_F(Tutorials, FollowThePlayerIntoAnotherWindow) {
  Get<RegisterTutorialStep>().Fire("TutorialCraft", {{.SupportSteps = {kClose}, .MainSteps = {kSecond}}});
  OpenCrafting();
  EXPECT_EQ(Hand(), "Main.Craft.Close");
  Get<core::OnBack>().Fire();
  EXPECT_EQ(Hand(), "Main.Hud.Belt2");
}

TEST_F(Tutorials, BeginAnewInAWindowThatWasClosed) {
  const Select tab{"Main.Craft", "Tab.Production"};
  Get<RegisterTutorialStep>().Fire("TutorialCraft", {{.SupportSteps = {kFirst}, .MainSteps = {tab, kClose}}});
  for (int times = 0; times < 2; ++times) {
    OpenCrafting();
    EXPECT_EQ(Hand(), "Main.Craft.Tab.Production");
    Get<InteractableInterface::InteractableManager>().Press(tab);
    EXPECT_EQ(Hand(), "Main.Craft.Close");
    Get<core::OnBack>().Fire();
    EXPECT_EQ(Hand(), "Main.Hud.Belt1");
    Tap(kFirst);
  }
}

TEST_F(Tutorials, HoldListsStillAndLetThemScrollAsBefore) {
  OpenCrafting();
  Play(0.5);
  const auto waysToScroll = [] {
    std::string ways;
    for (const auto* const area : engine::World::FindAll<engine::ScrollArea>())
      ways += area->IsUpright() ? '|' : '-';
    return ways;
  };
  const std::string before = waysToScroll();
  Get<InteractableSelecter>().SetScrollRectsStill(true);
  EXPECT_EQ(waysToScroll(), std::string(before.size(), '-'));
  Get<InteractableSelecter>().SetScrollRectsStill(false);
  EXPECT_EQ(waysToScroll(), before);
  EXPECT_NE(before.find('|'), before.npos);
}

TEST_F(Tutorials, AFingerShowsWhatIsToBeDragged) {
  const Select reed{"Main.Backpack", "Backpack.Reed"}, place{"Main.Backpack", "InputReed"};
  Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Put({"Reed"}, 5, 0);
  Stations().OpenInstance(Build("Table"), "");
  Play(0.5);
  Get<stations::UIManufacturePanel>().Owner().At("Recipes/Content/Row")->Find<ui::UISimpleButton>()->Click();
  Want(place);
  Play(0.5);
  const engine::Object& finger = Get<InteractableSelecterInventory>().Owner();
  EXPECT_TRUE(finger.IsActive());
  EXPECT_EQ(Hand(), "");
  Drag(reed, place);
  EXPECT_EQ(Pressed(), place);
  Get<core::OnBack>().Fire();
  Play(0.1);
  EXPECT_FALSE(finger.IsActive());
}

struct TutorialTable : GameFixture {};

TEST_F(TutorialTable, LeadsFromOneStatisticToAnother) {
  Write(
      "settings/InteractableStarterData.json",
      R"({"_values": [{"StartKey": "shark.near", "EndKey": "shark.gone", "SelectorPath": "Main.Hud.Belt2"}]})");
  Enter("Game");
  Play(0.5);
  Get<core::StatisticsInc>().Fire("shark.near");
  EXPECT_EQ(Tutorials::Hand(), "Main.Hud.Belt2");
  Get<core::StatisticsInc>().Fire("shark.gone");
  EXPECT_EQ(Tutorials::Hand(), "");
}

}  // namespace tutorials_test
