// The lessons of a newcomer: where they point, what they say, and that nobody is ever stuck in them.
#include <gmock/gmock.h>

#include "engine/physics/Collider.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/Movement.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/quests/EnabledButtonsInTutorialManager.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/quests/InteractableSelecter.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/TutorialArrows.hpp"
#include "game/quests/TutorialScene.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationManager.hpp"
#include "game/world/DropContainerComponent.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using namespace game::quests;

struct Lessons : GameFixture {
  Lessons() {
    core::Lessons::TutorialDone = false;
    Begin();
  }

  void Begin() {
    Enter("Game");
    Play(0.2);
    Get<QuestManager>().Load();
    Play(1);
  }
  void SaveAndBegin() {
    Get<save::SaveGameManager>().Save(false, "test");
    Begin();
  }
  static void Happen(const std::string& key, double times = 1) {
    Get<core::StatisticsAdd>().Fire(key, times);
    Play(0.5);
  }
  static std::string PointedAt() {
    for (auto* const hand : engine::World::FindAll<InteractableSelecter>())
      if (hand->Target()) return hand->Target()->ComponentUid();
    return "";
  }
  static InteractableComponent& AddControl(const std::string& uid) {
    auto& control = engine::Object::Make(uid).Add<InteractableComponent>();
    control.Owner().Add<engine::Rect>();
    control.SetComponentUid(uid);
    return control;
  }
};

TEST_F(Lessons, TheHandGoesToTheLastControlThatCanBeSeen) {
  Get<QuestAwake>().Fire("EventQuest.BuildCampfire");
  Play(0.1);
  EXPECT_EQ(PointedAt(), "Crafting");
  InteractableComponent& recipe = AddControl("Craft.Campfire");
  EXPECT_EQ(PointedAt(), "Craft.Campfire");
  AddControl("Tab.Production");
  EXPECT_EQ(PointedAt(), "Craft.Campfire");
  recipe.Owner().SetActive(false);
  EXPECT_EQ(PointedAt(), "Tab.Production");
  Get<QuestFinish>().Fire("EventQuest.BuildCampfire");
  EXPECT_NE(PointedAt(), "Tab.Production");
}

TEST_F(Lessons, TheHandShowsTheWayOutOfAWindowWhereAllIsDone) {
  InteractableComponent& close = AddControl("Close");
  EXPECT_EQ(PointedAt(), "");
  Get<QuestAwake>().Fire("EventQuest.BuildCampfire");
  EXPECT_EQ(PointedAt(), "Crafting");
  Get<InteractableDone>().Fire("EventQuest.BuildCampfire");
  EXPECT_EQ(PointedAt(), "Close");
  close.Owner().SetActive(false);
  EXPECT_EQ(PointedAt(), "");
}

TEST_F(Lessons, LeadToAHookThatLiesInTheBackpack) {
  auto& belt = *Get<items::ContainersFactory>().Belt();
  ASSERT_TRUE(belt.Cells()[0]->Contains("Hook"));
  const items::Item* const hook = belt.Cells()[0]->Thing();
  for (const char* const lesson : {"Quest1", "TakeLog", "Quest13"}) {
    SCOPED_TRACE(lesson);
    const std::string before = PointedAt();  // where a lesson that still waits points
    Get<QuestAwake>().Fire(lesson);
    Play(0.2);
    EXPECT_EQ(PointedAt(), lesson == std::string("Quest13") ? before : "Controll.Action");
    belt.Cells()[0]->Reset();
    Play(0.2);
    EXPECT_EQ(PointedAt(), "Backpack");
    belt.Cells()[0]->Set(hook, 1);
    Play(0.2);
    EXPECT_NE(PointedAt(), "Backpack");
    Get<QuestFinish>().Fire(lesson);
    Play(0.5);
  }
}

TEST_F(Lessons, GiveNoSecondBottleWhileARainCatcherFillsTheFirst) {
  auto& pockets = *Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  const auto begin = [&] {
    pockets.Clear();
    Get<QuestAwake>().Fire("Quest5_2");
    Play(0.5);
    return Get<QuestCounter>().CountInBackpack("EmptyBottle");
  };
  Get<construction::INewBuild>().Build({.Uid = "RainCatcher", .Position = {0, 0, 1.5f}});
  EXPECT_EQ(begin(), 1);
  auto& catcher = *Get<stations::StationManager>().FindStations("RainCatcher").front();
  const auto production = stations::ProductionOf(catcher);
  production->Start(catcher.Type->Recipes.front());
  EXPECT_EQ(begin(), 0);
  production->SpeedUpAll();
  EXPECT_EQ(begin(), 0);
  production->Clear(0);
  EXPECT_EQ(begin(), 1);
}

TEST_F(Lessons, AskForNothingThatCannotBeDoneAnyMore) {
  Get<QuestAwake>().Fire("Quest12");
  EXPECT_EQ(*QuestManager::LessonItem, "Fern");
  Happen("no.space.inventory");
  Play(0.5);
  EXPECT_FALSE(Get<QuestManager>().Has("Quest12")) << "no fern fits into full pockets";
  Play(1.5);
  EXPECT_FALSE(Get<QuestManager>().Has("IslandReturn")) << "the player is at home";
  EXPECT_TRUE(Get<QuestManager>().Has("BuildChest"));

  Get<QuestAwake>().Fire("LootDove");
  Happen("home.arrived");
  EXPECT_FALSE(Get<QuestManager>().Has("LootDove")) << "a break ended the visit, and then the player sailed home";
  Get<ui::WindowsController>().CloseAllWindows();  // the prize has come by mail

  Get<QuestAwake>().Fire("LootDove");
  for (const char* const box : {"Furnace", "RainCatcher", "Chest"})
    Happen(std::string("player.open.Tutor") + box);
  EXPECT_FALSE(Get<QuestManager>().Has("LootDove")) << "all is opened, and the hand leads home";
}

TEST_F(Lessons, OneThatEndsGivesTheWordBackToTheOneBefore) {
  struct Line {
    void OnText(const std::string& now) { text = now; }
    std::string text;
  } line;
  Get<core::TutorialAlertsShow>().Listen(&line, &Line::OnText);
  Happen("quest.end.TakeLog");  // begins the lesson of the campfire
  Get<QuestAwake>().Fire("TakeLog");
  Get<QuestAwake>().Fire("Home.Loom");  // an ordinary quest, no lesson
  Play(0.1);
  EXPECT_EQ(line.text, "Hook logs. A fire takes five.");
  Happen("item.add.Log", 2);
  Play(5);
  EXPECT_EQ(line.text, "Hook logs: 2 of 5");
  Happen("item.add.Log", 3);
  Play(0.5);
  EXPECT_EQ(line.text, "Press [C] and build a campfire.");
  engine::AnySignal::Forget(&line, sizeof line);
}

TEST_F(Lessons, TheFirstOnesKeepAwayWhatWouldDistract) {
  int opened = 0;
  const auto press = [&](const char* button) {
    Get<EnabledButtonsInTutorialManager>().CheckAndExecute(button, [&] { ++opened; });
  };
  press("LotteryBox");
  EXPECT_EQ(opened, 1);
  Get<QuestAwake>().Fire("Quest1");
  press("LotteryBox");
  EXPECT_EQ(opened, 1);
  press("Crafting");
  EXPECT_EQ(opened, 2);
  core::Lessons::TutorialDone = true;
  press("LotteryBox");
  EXPECT_EQ(opened, 3);
}

TEST_F(Lessons, GoOnWhenTheirRecordsAreLost) {
  Happen("quest.first.start");
  Happen("container.collected.TutorialBox");
  ASSERT_TRUE(Get<QuestManager>().IsActualQuest("TakeLog"));
  Get<save::SaveGameManager>().Save(false, "test");
  Get<core::IDataService>().SetString(EventQuestStarter::kStarted, "{\"Quests\": 7");
  Begin();
  Happen("quest.first.start");
  EXPECT_FALSE(Get<QuestManager>().Has("Quest1")) << "it has ended before";
  EXPECT_TRUE(Get<QuestManager>().Has("TakeLog"));

  Happen("quest.end.Quest1");
  Get<save::SaveGameManager>().Save(false, "test");
  Get<core::IDataService>().SetString(QuestManager::QuestProgressEntry, "nothing");
  Begin();
  Happen("quest.first.start");
  EXPECT_TRUE(Get<QuestManager>().IsActualQuest("TakeLog"));
}

TEST_F(Lessons, TheEyesTurnToTheFirstLeavesThatNoWallHides) {
  struct Eyes {
    void OnLook(const glm::vec3& place, float) { last = place; }
    glm::vec3 last{0};
  } eyes;
  Get<core::PlayerLookAt>().Listen(&eyes, &Eyes::OnLook);
  Get<QuestAwake>().Fire("Quest13");
  std::vector<glm::vec3> leaves;
  for (const auto* const each : engine::World::FindAll<player::PickableComponent>())
    if (each->Uid() == "TutorialThatch") leaves.push_back(each->Owner().Position());
  ASSERT_EQ(leaves.size(), 3);
  engine::Object& wall = engine::Object::Make("Wall");
  wall.SetLayer(engine::LayerNumber("Wall"));
  wall.SetPosition(glm::mix(engine::World::Find<player::Movement>()->CameraPosition(), leaves[0], 0.7f));
  wall.Add<engine::BoxCollider>().SetSize(glm::vec3(0.4f));
  Play(1);
  EXPECT_EQ(eyes.last, leaves[1]);
  engine::AnySignal::Forget(&eyes, sizeof eyes);
}

TEST_F(Lessons, ArrowsStandOverWhatStrangersLeftUntilItIsOpened) {
  auto& chest = engine::Object::Make("Chest").Add<world::DropContainerComponent>();
  chest.Uid = "TutorChest";
  const auto isShown = [] {
    const auto* const arrow = engine::World::Find<TutorialObject>();
    return arrow && arrow->Owner().Child("Arrow")->IsActive();
  };
  EXPECT_FALSE(isShown());
  TutorialScene::SelectObjForLootDoveQuest();
  EXPECT_TRUE(isShown());
  TutorialScene::DeleteArrow("TutorChest");
  EXPECT_FALSE(isShown());
}

}  // namespace
