// Quests from what starts them to their prize, in the scene of the game.
#include <gmock/gmock.h>

#include "engine/services/ServiceStubs.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/player/Build.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/progression/ExpData.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/quests/Achievements.hpp"
#include "game/quests/QuestAlertsQueue.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestsNewManager.hpp"
#include "game/quests/StopTrainingManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/save/LifeItems.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/shop/MailManager.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/windows/BankManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using namespace game::quests;
using testing::ElementsAre;
using testing::IsEmpty;

struct RunningQuests : GameFixture {
  RunningQuests() {
    core::Lessons::TutorialDone = false;
    Begin();
  }

  void Begin() {
    Enter("Game");
    Play(0.2);
    Get<QuestManager>().Load();
    Play(2);
  }
  void SaveAndBegin() {
    Get<save::SaveGameManager>().Save(false, "test");
    Begin();
  }
  static void Happen(const std::string& key, double times = 1) {
    Get<core::StatisticsAdd>().Fire(key, times);
    Play(1);
  }
  static std::vector<std::string> Running() {
    std::vector<std::string> uids;
    for (const QuestEntry& quest : Get<QuestManager>().Started()) uids.push_back(quest.Uid);
    return uids;
  }
  static int Count(const char* item) { return Get<items::PlayerBackpacksManager>().Count({item}); }
  static const QuestsNewManager::QuestJson* Row(const std::string& uid) {
    return std::as_const(Get<QuestsNewManager>()).Find(uid);
  }
};

TEST_F(RunningQuests, OneLeadsToTheNextAndIsPaidOnce) {
  Happen("quest.first.start");
  EXPECT_THAT(Running(), testing::Contains("Quest1"));
  const int leaves = Count("PalmLeaf");
  Happen("container.collected.TutorialBox");
  EXPECT_THAT(Running(),
              testing::AllOf(testing::Contains("TakeLog"), testing::Not(testing::Contains("Quest1"))));
  EXPECT_EQ(Count("PalmLeaf"), leaves + 6);
  Happen("quest.first.start");
  Happen("container.collected.TutorialBox");
  EXPECT_EQ(Count("PalmLeaf"), leaves + 6);
}

TEST_F(RunningQuests, GoOnWhereTheyStoodAfterARestart) {
  Get<QuestSignals>().Awake.Fire("TakeLog");
  Happen("item.add.Log", 3);
  EXPECT_EQ(Row("TakeLog")->Conditions.front().Count, 3);
  SaveAndBegin();
  ASSERT_TRUE(Row("TakeLog"));
  Happen("item.add.Log", 1);
  EXPECT_TRUE(Get<QuestManager>().IsActualQuest("TakeLog"));
  EXPECT_EQ(Row("TakeLog")->Conditions.front().Count, 4);
  Happen("item.add.Log", 1);
  EXPECT_FALSE(Get<QuestManager>().Has("TakeLog"));
}

TEST_F(RunningQuests, TeachOnUnlessThePlayerWantsNoMoreHints) {
  const auto answer = [](const char* button) {
    Happen("home.arrived");
    Play(25);
    auto& question = Get<ui::YesNoPopup>().Owner();
    const bool isAsked = question.IsActive();
    if (isAsked) question.At(button)->Find<ui::UISimpleButton>()->Click();
    Play(1);
    return isAsked;
  };
  EXPECT_FALSE(answer("Main/Panel/Close")) << "nobody is taught anything";
  Get<QuestSignals>().Awake.Fire("Quest39");
  Play(1);
  EXPECT_TRUE(answer("Main/Panel/Close"));
  EXPECT_FALSE(Get<StopTrainingManager>().IsStop()) << "that is no answer";
  EXPECT_TRUE(answer("Main/Panel/Buttons/No"));
  EXPECT_TRUE(Get<StopTrainingManager>().IsStop());
  EXPECT_FALSE(answer("Main/Panel/Close"));
}

TEST_F(RunningQuests, BeginForThoseWhoCameToTheirLevelBeforeThem) {
  Get<player::PlayerManager>().GetPlayerJson()->Level = 29;
  Get<save::SaveGameManager>().Save(false, "test");
  core::Lessons::TutorialDone = true;
  Begin();
  Happen("item.add.Log");
  EXPECT_THAT(Running(), testing::IsSupersetOf({"Home.Vest", "Home.ArmyTrousers", "Land.Surf"}));
  EXPECT_THAT(Running(), testing::Not(testing::Contains("Home.Rifle")));
}

TEST_F(RunningQuests, BeginForLevelsThatAreBoughtRightAfterTheStart) {
  Get<player::PlayerManager>().GetPlayerJson()->Level = 4;
  Get<save::SaveGameManager>().Save(false, "test");
  core::Lessons::TutorialDone = true;
  Enter("Game");
  Play(0.5);
  Get<ui::WindowsController>().Window<windows::BankManager, std::string>().Fire("Resources");
  Play(0.1);
  for (int level = 0; level < 3; ++level) Get<core::AddExpirience>().Fire(core::ExpType::LevelUp);
  EXPECT_THAT(Running(), testing::IsSupersetOf({"Home.Loom", "Home.Smithy", "Home.PalmPot"}));
}

TEST_F(RunningQuests, BeginForAllLevelsThatTheStoreDeliversBeforeThem) {
  Get<player::PlayerManager>().GetPlayerJson()->Level = 4;
  Get<save::SaveGameManager>().Save(false, "test");
  core::Lessons::TutorialDone = true;
  Enter("Game");
  Play(0.2);
  auto& experience = Get<progression::ExpirienceManager>();
  experience.AddPaidExperience(experience.NeedExpForGetLevel(8));
  Get<QuestManager>().Load();
  Happen("item.add.Log");
  EXPECT_THAT(Running(), testing::IsSupersetOf({"Home.Loom", "Home.Smithy", "Home.PalmPot"}));
}

TEST_F(RunningQuests, ALessonTakesTheHammerAwayWhenItHasGivenWhatIsBuilt) {
  items::Cell floors;
  floors.Set(&Get<items::Items>().Get("ThatchFoundation"), 2);
  for (const auto& [lesson, goesOn] :
       {std::pair("StartBackpack", true), {"SkillLearning", true}, {"Quest14", false}}) {
    Get<QuestSignals>().Awake.Fire(lesson);
    Get<core::CraftBuilding>().Fire(&floors, {}, {}, true);
    Get<QuestSignals>().Finish.Fire(lesson);
    Play(0.5);
    EXPECT_EQ(Get<player::Build>().IsUse(), goesOn) << lesson;
  }
}

TEST_F(RunningQuests, ALessonLeadsTheWayOnTheMapAlone) {
  Get<QuestSignals>().Awake.Fire("Quest_Swim_4");
  EXPECT_EQ(*core::Lessons::IslandQuest, 5);
  Get<QuestSignals>().Awake.Fire("IslandRun");
  Get<QuestSignals>().Awake.Fire("Swim.Village");
  EXPECT_EQ(*core::Lessons::IslandQuest, 1);
  SaveAndBegin();
  EXPECT_EQ(*core::Lessons::IslandQuest, 1);
  Get<QuestSignals>().Awake.Fire("BuildChest");  // this lesson leads to no island
  Happen("enter.island.1");
  EXPECT_EQ(*core::Lessons::IslandQuest, -1);
  Happen("craft.item.SmallChest");
  Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Put({"SmallChest"}, 1);
  Play(10);
  EXPECT_EQ(*core::Lessons::IslandQuest, 2) << "the next lesson's";
  Happen("EnemyTutorialAnchor.enter");
  ASSERT_TRUE(*core::Lessons::TutorialDone);
  Get<QuestSignals>().Awake.Fire("Quest_Swim_5");
  EXPECT_EQ(*core::Lessons::IslandQuest, 0) << "the last one leads home";
}

/// Neither a boat nor a sawmill can be built before the third level.
TEST_F(RunningQuests, ABoatAndASawmillAreAskedForAfterTheLessonsFromTheThirdLevelOn) {
  Get<progression::ExpirienceManager>().SetPlayerLevel(2);
  Happen("quest.end.PreEndTutorial");
  EXPECT_THAT(Running(), testing::IsSupersetOf({"Home.DriftNet", "Sea.First"}));
  for (const char* const quest : {"EndTutorial", "Quest30"}) EXPECT_FALSE(Get<QuestManager>().Has(quest));
  Get<progression::ExpirienceManager>().SetPlayerLevel(3);
  Play(1);
  EXPECT_THAT(Running(), testing::IsSupersetOf({"EndTutorial", "Quest30"}));
}

TEST_F(RunningQuests, SendNobodyWhereHeIs) {
  const auto ends = [](const char* quest) {
    Get<ui::WindowsController>().CloseAllWindows();
    Get<QuestSignals>().Awake.Fire(quest);
    Play(1);
    return !Get<QuestManager>().Has(quest);
  };
  EXPECT_TRUE(ends("BunkerDiary10"));
  EXPECT_FALSE(ends("Land.WipeFeet")) << "it wants him to come home";
  EXPECT_FALSE(ends("BunkerDiary8"));
  Get<map::PathDone>().Fire(map::PathOwner::Player, {core::MapPointType::Island, 8});
  Play(1);
  EXPECT_TRUE(Get<QuestManager>().Has("BunkerDiary8")) << "he is still in his boat";
  Get<map::PlayerPositionManager>().VisitIsland({1, 8});
  SaveAndBegin();  // on the island, whose quest is still open
  Get<ui::WindowsController>().CloseAllWindows();
  Play(10);
  EXPECT_FALSE(Get<QuestManager>().Has("BunkerDiary8"));
  EXPECT_EQ(Counted("enter.island.8"), 0) << "pages wait for those who come";
  Get<map::PlayerPositionManager>().VisitIsland({1, 7});
  EXPECT_TRUE(ends("Swim.Village"));
  EXPECT_FALSE(ends("Sea.Meanwhile")) << "it wants him to come again";
  EXPECT_FALSE(ends("BunkerDiary11"));
}

TEST_F(RunningQuests, AskForNothingThatCannotBeDoneAgain) {
  Get<save::GameDataSaver>().Add("repair.Bunker1");
  Get<QuestSignals>().Awake.Fire("BunkerDiary4");
  for (const char* const station : {"Loom", "FoodStorage"})
    Get<construction::INewBuild>().Build({.Uid = station});
  Play(1);
  const auto& loom = *std::ranges::find(Get<stations::StationManager>().GetAllStations(), "Loom",
                                        [](const auto& station) { return station->Name(); });
  const auto level = loom->Find("Level");
  for (const char* const quest : {"Home.Needle", "Home.Pupils"})
    for (const bool isFull : {false, true}) {
      level->Value = std::ssize(loom->Type->Upgrades) - !isFull;
      Get<QuestSignals>().Awake.Fire(quest);
      Play(10);
      EXPECT_EQ(Get<QuestManager>().Has(quest), !isFull) << quest;
    }
  EXPECT_FALSE(Get<QuestManager>().Has("BunkerDiary4"));
}

TEST_F(RunningQuests, AskForSoManyCatchesOneAfterTheOther) {
  const auto catches = [] {
    std::vector<std::string> uids;
    for (const QuestEntry& quest : Get<QuestManager>().Started())
      if (quest.Row->Conditions.front().Key == "container.collected.any") uids.push_back(quest.Uid);
    return uids;
  };
  Get<player::PlayerManager>().GetPlayerJson()->Level = 19;
  Get<save::SaveGameManager>().Save(false, "test");
  core::Lessons::TutorialDone = true;
  Begin();
  Happen("level.up20");
  Happen("level.up21");
  const auto first = catches();
  ASSERT_EQ(first.size(), 1u);
  Happen("container.collected.any", 60);
  ASSERT_EQ(catches().size(), 1u);
  EXPECT_NE(catches(), first);
}

TEST_F(RunningQuests, KeepTheirCountWhenAnotherOfTheSameBeginsAndWhenThePlayerDies) {
  Get<QuestSignals>().Awake.Fire("Land.Stones");
  Get<QuestSignals>().Awake.Fire("Land.Fights");
  Happen("item.add.Stone", 10);
  Happen("player.enemyKills", 3);
  Get<QuestSignals>().Awake.Fire("Daily.Stone");
  Get<save::LifeItems>().ClearAfterRespawn(save::RespawnType::Free);
  SaveAndBegin();
  Happen("item.add.Stone", 2);
  EXPECT_EQ(Row("Land.Stones")->Conditions.front().Count, 12);
  EXPECT_EQ(Row("Daily.Stone")->Conditions.front().Count, 2);
  EXPECT_EQ(Row("Land.Fights")->Conditions.front().Count, 3);
}

TEST_F(RunningQuests, PayOnceWhenThePlayerFallsDeadAsTheyEnd) {
  Get<QuestSignals>().Awake.Fire("Land.Stones");
  const int ropes = Count("Rope");
  Get<core::StatisticsAdd>().Fire("item.add.Stone", 16);
  Get<save::SaveGameManager>().Save(true, "onDie");
  core::Lessons::IsLoaded = false;
  Play(2);
  EXPECT_EQ(Count("Rope"), ropes) << "or it would be paid again after waking up";
  Begin();
  EXPECT_EQ(Count("Rope"), ropes + 4);
}

TEST_F(RunningQuests, CountEachOfSeveralThatHaveToStand) {
  Get<QuestSignals>().Awake.Fire("Home.Walls");
  for (int wall = 0; wall < 4; ++wall) {
    EXPECT_TRUE(Get<QuestManager>().Has("Home.Walls")) << wall;
    Get<construction::INewBuild>().Build({.Uid = "WoodenWall", .Position = {1.5f * float(wall), 0, 0.75f}});
    Happen("craft.item.WoodenWall");
  }
  EXPECT_FALSE(Get<QuestManager>().Has("Home.Walls"));
}

TEST_F(RunningQuests, ThoseOfTheDayWaitForTheirPrizeToBeTaken) {
  Get<QuestSignals>().Awake.Fire("Daily.Fish");
  int& dublons = Dublons();
  const int before = dublons;
  Happen("player.fishCaught", 5);
  ASSERT_TRUE(Row("Daily.Fish"));
  EXPECT_EQ(Row("Daily.Fish")->State, QuestsNewManager::State::Done);
  Get<store::VideoWatchSaver>().AddWatch("Quest.Daily.Fish.Double");
  SaveAndBegin();
  ASSERT_TRUE(Row("Daily.Fish"));
  EXPECT_EQ(Dublons(), before);
  struct Screen {
    void OnMessage(const hud::ItemAdd& message) {
      for (const hud::SplashSub& sub : message.Subs) lines.push_back(sub.Text);
    }
    std::vector<std::string> lines;
  } screen;
  Get<core::ScreenMessage>().Listen(&screen, &Screen::OnMessage);
  for (int press = 0; press < 2; ++press) Get<QuestSignals>().Finish.Fire("Daily.Fish");
  Play(1);
  engine::AnySignal::Forget(&screen, sizeof screen);
  EXPECT_THAT(screen.lines, testing::Contains("+6 Doubloon"));
  EXPECT_EQ(Dublons(), before + 6);
  EXPECT_FALSE(Row("Daily.Fish"));
}

TEST_F(RunningQuests, AChestThatOnePaysIsShownInTheShopUntilItWaitsInTheMailAsAFreeOne) {
  Get<QuestSignals>().Awake.Fire("BunkerDiary7");
  SaveAndBegin();
  EXPECT_TRUE(*QuestManager::IsNowSuperboxQuestActive);
  Happen("show.GhostDiary2");
  Get<ui::WindowsController>().CloseAllWindows();  // the story tells something, and the end waits for it
  Play(3);
  EXPECT_FALSE(*QuestManager::IsNowSuperboxQuestActive);
  EXPECT_EQ(Get<shop::MailManager>().GetLootboxCount("QuestBox"), 1);
}

TEST_F(RunningQuests, ThoseOfTheDayCountForTheirChestEachTimeTheyEnd) {
  core::Lessons::TutorialDone = true;
  const std::string chest = "sequence.quest.prize.DailyQuests";
  for (const int day : {1, 2}) {
    Get<QuestSignals>().Awake.Fire("Daily.Canopy");
    Happen("item.use.Bandage", 2);  // ends the quest, though the journal asks only for the canopy
    ASSERT_TRUE(Row("Daily.Canopy"));
    EXPECT_EQ(Row("Daily.Canopy")->Conditions.front().Count, 1);
    Begin();  // the quest doesn't begin anew
    Get<QuestSignals>().Finish.Fire("Daily.Canopy");
    Play(1);
    EXPECT_EQ(Get<core::IDataService>().GetObject(chest, QuestSequencePrizeValue()).Count, day);
  }
  // The wait after the last chest has run out while the game was closed. The next quest begins a new count.
  const core::Ticks yesterday = engine::clock::Local() - 23 * 3600 * engine::clock::kTicksPerSecond;
  Get<core::IDataService>().SetObject(chest, QuestSequencePrizeValue{.Count = 3, .StartWaitTime = yesterday});
  Get<core::StatisticsHappened>().Fire("quest.end.Daily.Fish", 5);
  const auto now = Get<core::IDataService>().GetObject(chest, QuestSequencePrizeValue());
  EXPECT_EQ(now.Count, 1);
  EXPECT_EQ(now.StartWaitTime, 0);
}

TEST_F(RunningQuests, ASaveWithStrangeQuestsKeepsTheOthers) {
  Get<core::IDataService>().SetString(QuestManager::QuestProgressEntry, R"({"Quests": [
      {"U": "Gone", "S": 1, "Qt": [], "InIt": []},
      {"U": "Quest13", "S": 1},
      {"U": "TakeLog", "S": 1, "Qt": [], "InIt": [], "I": [{"K": "old", "V": 7}]},
      {"U": "TakeLog", "S": 1, "Qt": [], "InIt": []}]})");
  Begin();
  EXPECT_THAT(Running(), ElementsAre("TakeLog"));
}

TEST_F(RunningQuests, OneThatWaitsForSomethingElseByNowBeginsAnew) {
  Happen("kill.Shark", 2);
  Get<core::IDataService>().SetString(QuestManager::QuestProgressEntry, R"({"Quests": [
      {"U": "Sea.Teeth", "S": 1, "Qt": [], "InIt": [], "I": [{"K": "player.open.SharkDrop", "V": 0}]}]})");
  Begin();
  EXPECT_EQ(Row("Sea.Teeth")->Conditions.front().Count, 0);
  Happen("kill.Shark");
  EXPECT_EQ(Row("Sea.Teeth")->Conditions.front().Count, 1);
}

TEST_F(RunningQuests, TheJournalPutsTalesFirstAndMainQuestsInOrder) {
  for (const char* quest : {"Home.Smithy", "Quest30", "Quest_Swim_5", "Home.Loom", "TakeLog"})
    Get<QuestSignals>().Awake.Fire(quest);
  auto& journal = Get<QuestsNewManager>();
  std::vector<std::string> order;
  while (const QuestEntry* first = journal.FirstQuest()) {
    order.push_back(first->Uid);
    journal.DoneQuest(QuestEntry(*first), false);
  }
  EXPECT_THAT(order, ElementsAre("Quest_Swim_5", "Quest30", "Home.Loom", "Home.Smithy", "TakeLog"));
}

TEST_F(RunningQuests, NewOnesComeEveryDayFromAnHourOn) {
  constexpr engine::clock::Ticks kHour = 3600 * engine::clock::kTicksPerSecond;
  Get<player::PlayerManager>().GetPlayerJson()->Level = 4;  // the level at which daily quests begin
  const auto at = [&](int day, int hour, bool isNewStart = false) {
    const engine::clock::Ticks today = engine::clock::Utc() / (24 * kHour) * 24 * kHour;
    static const engine::clock::Ticks first = today;
    engine::clock::Set(first + day * 24 * kHour + hour * kHour);
    isNewStart ? SaveAndBegin() : Play(0.1);
    std::vector<std::string> daily = Running();
    std::erase_if(daily, [](const std::string& uid) { return !uid.starts_with("Daily."); });
    return daily;
  };
  const auto first = at(1, 12);
  EXPECT_THAT(first, testing::SizeIs(5));
  EXPECT_EQ(at(1, 23), first);
  EXPECT_EQ(at(2, 4), first);
  const auto second = at(2, 6, true);
  EXPECT_THAT(second, testing::SizeIs(5));
  for (const std::string& uid : second) EXPECT_THAT(first, testing::Not(testing::Contains(uid)));
  EXPECT_EQ(Get<core::StatisticsManager>().Get("quest.end." + first.front()), 0) << "nobody has done it";
  EXPECT_EQ(at(2, 8, true), second);
  const auto wanted = Row(second.front())->Conditions.front();
  Happen(wanted.Key, wanted.Max);
  const int before = Dublons();
  Get<engine::ServiceStubs>().Set(engine::Service::Video, engine::Conduct::Agree, 1);
  Get<store::AdvertiseShow>().ShowVideo("quest_double", nullptr);
  EXPECT_EQ(at(3, 7), second) << "a film may double their prizes";
  Play(2);
  EXPECT_NE(at(3, 7), second);
  EXPECT_GT(Dublons(), before) << "a prize that nobody has taken";

  // A player who plays only at night misses the hour at which the quests change.
  const auto night = at(5, 3);
  EXPECT_EQ(at(5, 4), night);
  EXPECT_EQ(at(6, 3), night) << "nobody loses at midnight what he is about to end";
  EXPECT_NE(at(6, 3, true), night);
}

TEST_F(RunningQuests, NothingThatIsFreeInTheSandboxCountsForAPrize) {
  core::SaveSwitches::SandboxEnabled = true;
  for (const char* const key : {"achi.build.ThatchFoundation", "item.add.Log"}) {
    Happen(key, 40);
    EXPECT_EQ(Counted(key), 0) << key;
  }
}

TEST_F(RunningQuests, AchievementsCountFromTheirLevelOnAndPayOnce) {
  Achievements* list = nullptr;
  struct Journal {
    void OnUpdate(Achievements* now, bool) { *list = now; }
    Achievements** list;
  } journal{&list};
  Get<AchievementsUpdate>().Listen(&journal, &Journal::OnUpdate);
  Happen("achi.collect.Log", 400);
  EXPECT_EQ(list, nullptr);
  Get<core::LevelUpSignal>().Fire(8);
  EXPECT_TRUE(!list || list->empty()) << "the player is at the first level";
  Get<player::PlayerManager>().GetPlayerJson()->Level = 7;
  Get<core::LevelUpSignal>().Fire(8);
  Happen("achi.collect.Log", 200);
  ASSERT_TRUE(list);
  EXPECT_EQ(list->front().CurrentQuantity, 500);
  EXPECT_EQ(*QuestAlertsQueue::ShowAchievement, "Woodsman");
  const auto marked = [] {
    std::string tabs;
    for (const auto tab : {story::TabNames::MainQuests, story::TabNames::DailyQuests,
                           story::TabNames::Achievements, story::TabNames::Diary})
      if (Get<QuestsNewManager>().HasPrize(tab)) tabs += std::string(engine::NameOf(tab)) + " ";
    return tabs;
  };
  EXPECT_EQ(marked(), "Achievements ");
  list->front().IsRewardsTake = true;
  core::Lessons::TutorialDone = true;
  Get<core::IDataService>().SetObject("sequence.quest.prize.DailyQuests",
                                      QuestSequencePrizeValue{.Count = 99});
  EXPECT_EQ(marked(), "DailyQuests ");
  engine::AnySignal::Forget(&journal, sizeof journal);
}

TEST_F(RunningQuests, AFilmDoublesNoExperienceAtTheLastLevel) {
  core::Lessons::TutorialDone = true;
  int& level = Get<player::PlayerManager>().GetPlayerJson()->Level;
  const int last = Get<const progression::ExpData>().LevelMax() - 1;
  level = last - 1;
  Get<core::LevelUpSignal>().Fire(8);
  Happen("achi.collect.Log", 500);  // pays doubloons
  Happen("achi.craft.Rope", 200);   // pays experience
  const auto doubled = [] {
    Get<core::OnBackFull>().Fire();
    Get<ui::WindowsController>()
        .Window<story::UltraModernJournalManager, story::OpenJournalPanelValue>()
        .Fire({.Tab = story::TabNames::Achievements});
    Play(1);
    std::vector<std::string> deeds;
    for (const UltraModernQuestInLine* const row : engine::World::FindAll<UltraModernQuestInLine>())
      if (row->Owner().IsActive() && row->Owner().At("Buttons/Double")->IsActive())
        deeds.push_back(row->Owner().At("Text")->Find<engine::Label>()->GetText());
    return deeds;
  };
  EXPECT_THAT(doubled(), testing::SizeIs(2));
  level = last;
  EXPECT_THAT(doubled(), ElementsAre(Get<ui::LocalizationManager>().Get("Achi.Woodsman")));
}

}  // namespace
