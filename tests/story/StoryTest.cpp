// What the story does of its own accord, and the pages that it leaves.
#include <gmock/gmock.h>

#include <set>

#include "engine/scene/World.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/core/Lessons.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/hud/DaysManager.hpp"
#include "game/hud/Marker.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/BackToMapPopup.hpp"
#include "game/map/PathwaySignals.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/world/ContainersSaver.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/InteractionManager.hpp"
#include "game/world/InteractionObjectComponent.hpp"
#include "tests/startup/GameFixture.hpp"

namespace story_test {

using namespace game;
using testing::Contains;
using testing::Not;

/// The icons that lead to things of the story.
struct Marks {
  Marks() {
    engine::Container& scene = engine::Scenes::Services();
    scene.Get<hud::ListenMarker>().Listen(this, &Marks::OnListen);
    scene.Get<hud::UnlistenMarker>().Listen(this, &Marks::OnUnlisten);
  }
  ~Marks() { engine::AnySignal::Forget(this, sizeof *this); }
  void OnListen(const std::shared_ptr<hud::Marker>& mark) { All.insert(mark); }
  void OnUnlisten(const std::shared_ptr<hud::Marker>& mark) { All.erase(mark); }
  /// How far the icon is from this thing, or none.
  std::optional<float> To(const std::string& icon, const engine::Object& thing) const {
    const auto found = std::ranges::find(All, icon, &hud::Marker::Icon);
    if (found == All.end()) return std::nullopt;
    const glm::vec3 way = (*found)->Position - thing.Position();
    return glm::length(glm::vec2(way.x, way.z));
  }
  std::set<std::shared_ptr<hud::Marker>> All;
};

struct Story : GameFixture {
  Story() {
    core::Lessons::TutorialDone = true;
    Enter("Game");
    Play(3);
    Get<core::StatisticsHappened>().Listen(this, &Story::OnStatistics);
  }
  ~Story() override { engine::AnySignal::Forget(static_cast<Story*>(this), sizeof(Story)); }
  void OnStatistics(std::string key, int) { told.push_back(key); }
  void OnTalk(const std::string& event) { told.push_back(event); }
  static void Happen(const std::string& key) {
    Get<core::StatisticsAdd>().Fire(key, 1);
    Play(4);
  }
  static void GoTo(int island) {
    Get<map::StartPlace>().Fire({core::MapPointType::Island, island}, nullptr);
    Play(3);
  }
  static int Boats() {
    const auto buildings = Get<construction::INewBuild>().GetAllBuildings();
    return int(
        std::ranges::count_if(buildings, [](const auto& each) { return each.Value->Uid == "GhostBoat"; }));
  }

  /// Closes the stranger's talk, after which he comes, and returns him.
  static enemies::IEnemyManager* Answered() {
    Get<ui::WindowsController>().CloseAllWindows();
    Play(2);
    return Get<enemies::EnemyFabric>().GetEnemy("Bot");
  }

  std::vector<std::string> told;
};

TEST_F(Story, AnEmptyBoatLiesBesideTheDoveUntilThePlayerSailsOn) {
  Happen("quest.end.BunkerDiary6");
  EXPECT_EQ(Boats(), 1);
  EXPECT_THAT(told, Contains("record.get.Bunker.Boat"));
  EXPECT_THAT(told, Contains("journal.tab.Diary.open"));
  engine::World::FindByName("UltraModernJournal(Clone)")
      ->At("Panel/Close")
      ->Find<ui::UISimpleButton>()
      ->Click();
  EXPECT_THAT(told, Contains("close.diary.Bunker.Boat"));
  GoTo(7);
  Happen("exit.on.map");  // the player goes back to the map
  EXPECT_EQ(Boats(), 0);
}

TEST_F(Story, TheEmptyBoatDoesNotSailAlong) {
  Happen("quest.end.BunkerDiary6");
  EXPECT_EQ(Boats(), 1);
  Get<map::CreatePath>().Fire(map::PathOwner::PlayerDove, {core::MapPointType::PlayerAnchor, 1},
                              {core::MapPointType::PlayerAnchor, 2}, false);
  EXPECT_EQ(Boats(), 0);
}

TEST_F(Story, ALetterOpensAgainUntilItHasBeenReadAndIsKeptInTheDiary) {
  const auto isOpen = [] { return engine::World::FindByName("NoteWindow(Clone)") != nullptr; };
  Happen("OpenNote.Hangar.Note");
  Enter("Game");
  Play(3);
  ASSERT_TRUE(isOpen());
  Get<core::OnBack>().Fire();
  Play(1);
  EXPECT_THAT(told, Contains("record.get.Hangar.Letter"));
  EXPECT_FALSE(Get<story::DiarySaver>().IsNew("Hangar.Letter"));
  Enter("Game");
  Play(3);
  EXPECT_FALSE(isOpen());
}

TEST_F(Story, TheKeeperOfTheOilCarriesAPageAndWaitsForWhoeverRanAway) {
  GoTo(13);
  Happen("quest.end.BunkerDiary13");
  EXPECT_FALSE(Get<enemies::EnemyFabric>().GetEnemy("Bot"));
  ASSERT_TRUE(Answered());
  GoTo(7);
  EXPECT_THAT(told, Not(Contains("kill.all.bots")));
  GoTo(13);
  enemies::IEnemyManager* const keeper = Answered();
  ASSERT_TRUE(keeper);
  const Marks marks;
  keeper->DoDamage(1000);
  Play(4);
  EXPECT_THAT(told, Contains("kill.all.bots"));
  EXPECT_LT(marks.To("tied-scroll", *keeper->GetObject()), 0.1f) << "whoever shot him looks for it";
  auto& diary = Get<story::DiaryManager>();
  EXPECT_TRUE(diary.IsNeedAddDiaryRecord("StoryBotDrop"));
  diary.UseDiaryRecord();
  EXPECT_THAT(told, Contains("record.get.Container.InBot"));
  Play(1);
  EXPECT_TRUE(marks.All.empty());
  EXPECT_FALSE(diary.IsNeedAddDiaryRecord("StoryBotDrop"));
}

TEST_F(Story, TheKeeperOfTheOilLiesThereUntilHisPageIsTakenAndHisPocketsAreEmpty) {
  GoTo(13);
  Happen("quest.end.BunkerDiary13");
  enemies::IEnemyManager* const keeper = Answered();
  ASSERT_TRUE(keeper);
  keeper->DoDamage(1000);
  Play(4);
  const engine::Ref<engine::Object> body = keeper->GetObject();
  auto& boxes = Get<world::DropContainerManager>();
  items::IStorage& pockets = *boxes.Get(*body)->ItemsToDrop;
  const auto look = [&](const std::function<void()>& take) {
    boxes.Open(*body->Find<world::DropContainerComponent>());
    Play(4);
    take();
    Get<core::OnBackFull>().Fire();
    Play(1);
  };
  look([&] { pockets.Clear(true); });
  EXPECT_TRUE(body) << "he still has his page";
  pockets.Cells()[0]->Set(&Get<items::Items>().Get("Log"), 1);
  look([] { Get<story::DiaryManager>().UseDiaryRecord(); });
  EXPECT_TRUE(body) << "he still has a log";
  look([&] { pockets.Clear(true); });
  EXPECT_FALSE(body);
}

TEST_F(Story, WhoeverHasLostWhatTheStoryNeedsGetsItAnewAndOnce) {
  Happen("quest.end.BunkerDiary14");
  Happen("quest.end.BunkerDiary38");
  Happen("home.arrived");
  EXPECT_THAT(told, Contains("record.get.Container.InBot"));
  EXPECT_THAT(told, Not(Contains("record.get.FindHome.LakeDrop")));  // the safe still keeps this page
  Happen("quest.end.Chapter.Crystal");
  for (int visits = 0; visits < 2; ++visits) Happen("island.arrived.1_14");
  auto& backpacks = Get<items::PlayerBackpacksManager>();
  EXPECT_EQ(backpacks.Count({"Cargo5"}), 1);
  items::Cell& cargo = *backpacks.GetLargeBackpack()->Storage->Find("Cargo5");
  Get<items::ContainersFactory>().Container("NpcBackpack_AgainTrader", 1)->Cells()[0]->Swap(cargo);
  Happen("island.arrived.1_14");  // the player has laid the cargo on the counter already
  EXPECT_EQ(backpacks.Count({"Cargo5"}), 0);
  Get<items::ContainersFactory>().RemoveContainer("NpcBackpack_AgainTrader");
  auto& boxes = Get<world::ContainersSaver>();
  boxes.Save("TraderNewBunker", {{.Container = "ToolBox", .Own = {{"Cargo5", 1}}}});
  Happen("island.arrived.1_14");  // or into the tool box
  EXPECT_EQ(backpacks.Count({"Cargo5"}), 0);
  boxes.Save("TraderNewBunker", {});
  boxes.Save("1.9.standing", {{.Container = "CargoBox", .Own = {{"Cargo5", 1}}}});
  Happen("island.arrived.1_14");  // or left the cargo where it was found
  EXPECT_EQ(backpacks.Count({"Cargo5"}), 0);
  boxes.Save("1.9.standing", {});
  Happen("island.arrived.1_14");
  EXPECT_EQ(backpacks.Count({"Cargo5"}), 1);
}

TEST_F(Story, WhoeverLeavesWithoutTheQueensLetterFindsItInTheDiaryOnce) {
  Get<save::GameDataSaver>().Add("quest.end.BunkerDiary18");
  EXPECT_THAT(told, Not(Contains("record.get.Unknown.Paper")));
  Happen("home.arrived");
  EXPECT_THAT(told, Contains("record.get.Unknown.Paper"));

  Get<save::GameDataSaver>().Add("quest.end.BunkerDiary33");  // long ago
  for (const bool isLost : {true, false}) {
    told.clear();
    Enter("Game");
    Play(3);
    EXPECT_EQ(std::ranges::count(told, "record.get.Hangar.Letter"), isLost);
    EXPECT_EQ(std::ranges::count(told, "record.get.Unknown.Paper"), 0);
  }
}

TEST_F(Story, NobodyGetsAPlanForAMachineThatWorks) {
  Get<save::GameDataSaver>().Add("quest.end.Early.LakeComputer2");
  Get<ui::WindowsController>().Window<map::BackToMapPopupManager, ui::Action>().Fire(nullptr);
  Happen("quest.end.Chapter.Count");
  ASSERT_TRUE(Get<quests::QuestManager>().IsActualQuest("BunkerDiary38"));  // runs until the window closes
  EXPECT_EQ(Get<items::PlayerBackpacksManager>().Count({"ElectronicsScheme"}), 0);
}

TEST_F(Story, NobodySpeaksToAPlayerWhoIsNotBackAshore) {
  GoTo(13);
  Happen("quest.end.BunkerDiary13");
  Enter("Game");
  Get<story::StartDialogInstantly>().Listen(this, &Story::OnTalk);
  Play(4);
  EXPECT_THAT(told, Not(Contains("Interaction.diary.container1")));
  GoTo(13);
  EXPECT_THAT(told, Contains("Interaction.diary.container1"));
}

TEST_F(Story, NobodyAsksForWhatIsDoneOrTellsOfOldHabits) {
  const struct {
    const char *Talk, *Deed;
    bool IsLonger;  // whether the talk is longer before the deed
  } kTalks[] = {{"Interaction.TradeDialog3", "repair.TraderBunker", true},
                {"Interaction.TraderOutAtNight", "story.end", false}};
  for (const auto& [talk, deed, isLonger] : kTalks)
    for (const bool isDone : {false, true}) {
      if (isDone) Get<save::GameDataSaver>().Add(deed);
      Get<story::StartDialogInstantly>().Fire(talk);
      Play(1);
      const auto* const view = engine::World::Find<story::DialogWindowView>();
      ASSERT_TRUE(view) << talk;
      EXPECT_EQ(view->DefaultButton()->Owner().Name(), isLonger && !isDone ? "Next" : "Done") << talk;
      Get<core::OnBackFull>().Fire();
      Play(1);
    }
}

TEST_F(Story, TheRaiderHoldsOutHisLetterUntilItIsTaken) {
  GoTo(9);
  const auto* const letter = engine::World::FindByName("HeldLetter");
  ASSERT_TRUE(letter);
  const auto isInReach = [&] { return letter->Layer() == engine::LayerNumber("DropContainer"); };
  EXPECT_FALSE(isInReach());
  Happen("start.quest.BunkerDiary40");
  EXPECT_TRUE(isInReach());
  Get<story::DiaryManager>().UseRecordOf("DiaryCrate");
  EXPECT_FALSE(letter->IsActive());
  GoTo(7);
  GoTo(9);
  EXPECT_FALSE(engine::World::FindByName("HeldLetter"));
}

TEST_F(Story, ThingsOfTheStoryAreThereWhileTheirQuestRunsAndMarkedUntilTheyAreUsed) {
  const Marks marks;
  GoTo(8);
  EXPECT_FALSE(engine::World::FindByName("StartVideo"));
  EXPECT_TRUE(marks.All.empty());
  Happen("quest.end.Chapter.Hijack");
  const engine::Object* const area = engine::World::FindByName("StartVideo");
  ASSERT_TRUE(area);
  EXPECT_LT(marks.To("airplane-departure", *area), 0.1f);
}

TEST_F(Story, OnceTheQueenHasSpokenTheMarkLeadsToHerLetter) {
  GoTo(11);
  const Marks marks;
  Happen("quest.end.BunkerDiary32");
  ASSERT_EQ(marks.All.size(), 1u);
  engine::Object& meeting = *engine::World::FindByName("QueenTalk");
  Get<world::InteractionManager>().EndObjectInteraction(*meeting.Find<world::InteractionObjectComponent>());
  Play(1);
  Happen("Create.HangarNote");
  ASSERT_EQ(marks.All.size(), 1u);
  EXPECT_LT(marks.To("queen-crown", *engine::World::FindByName("HangarNoteSheet")), 0.1f);
}

TEST_F(Story, AChapterBeginsForWhoeverHasComeSoFarBefore) {
  Get<save::GameDataSaver>().Add("quest.end.BunkerDiary33");
  Get<progression::ExpirienceManager>().SetPlayerLevel(22);
  Get<hud::DaysManager>().Begin(110);
  Play(1);
  Get<core::OnBackFull>().Fire();  // the new level is celebrated
  Happen("quest.first.start");
  Get<core::OnBackFull>().Fire();  // what a level brings; nothing ends behind an open window
  Play(4);
  EXPECT_TRUE(Get<quests::QuestManager>().IsActualQuest("BunkerDiary34"));
  EXPECT_FALSE(Get<quests::QuestManager>().Has("BunkerDiary45"));
}

TEST_F(Story, TheComputerOpensForTheRightDigitsOnly) {
  const auto open = [&](int state) {
    told.clear();
    Happen("Open.Computer." + std::to_string(state));
  };
  const auto type = [](const std::string& digits) {
    const engine::Object& keys =
        *engine::World::FindByName("ComputerView(Clone)")->At("Main/Panel/Content/Keys");
    for (const char digit : digits)
      keys.Child(std::string("Key") + digit)->Find<ui::UISimpleButton>()->Click();
    keys.Child("Open")->Find<ui::UISimpleButton>()->Click();
    Play(1);
  };
  open(1);
  type("4071320586");
  EXPECT_THAT(told, Not(Contains("CloseComp.Broken")));
  Get<core::OnBack>().Fire();
  Play(1);
  EXPECT_THAT(told, Contains("CloseComp.Broken"));
  open(2);
  type("4071320586");  // before the story asks for these digits
  EXPECT_THAT(told, Not(Contains("CloseComp.Repaired")));
  Get<core::OnBack>().Fire();
  Play(1);
  EXPECT_THAT(told, Contains("CloseComp.Repaired"));
  open(3);
  type("407132058");
  EXPECT_THAT(told, Not(Contains("Enter.Right.Code")));
  type("66");  // a digit too many
  EXPECT_THAT(told, Contains("Enter.Right.Code"));
  EXPECT_THAT(told, Not(Contains("CloseComp.Ready")));
}

}  // namespace story_test
