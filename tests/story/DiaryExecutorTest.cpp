// What the story has switched on, and whom it finds for that.
#include <gmock/gmock.h>

#include <set>

#include "game/core/ItemSignals.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/quests/QuestSignals.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/DiaryExecutor.hpp"
#include "game/story/FindMarkers.hpp"
#include "tests/startup/GameFixture.hpp"

namespace diary_executor_test {

using namespace game;
using story::TypeDiaryExecutors;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// Checks which story executors are on after quest keys, reloads, damaged saves and saves that have
// no switchboard data. Start enters the game and lets the quests come, Happen fires a key, and On
// reads the names of what is enabled. Many tests write into the store or the saved quest facts and
// then call Start again, because the state is taken up on entry. The Marks tests at the end need
// no running game: they bind a GetterForFindMarkers to a container and watch which objects it
// reports to waiting executors.
struct DiaryExecutor : GameFixture {
  static void Start() {
    constexpr double kQuestsCome = 5;
    Enter("Game");
    Play(kQuestsCome);
  }
  static void Happen(const std::string& key) { Get<core::StatisticsAdd>().Fire(key, 1); }
  static std::vector<std::string> On() {
    std::vector<std::string> names;
    // The names keep the order of Enabled, and ElementsAre and the comparison of vectors depend on
    // that order.
    for (const TypeDiaryExecutors type : Get<story::DiaryExecutor>().Enabled())
      names.emplace_back(engine::NameOf(type));
    return names;
  }
};

TEST_F(DiaryExecutor, FindsOneExecutorForEachKindThatItSwitches) {
  Start();
  // A multiset, because two executors of one kind have to show up as a count of 2. A plain set
  // would hide the second.
  std::multiset<TypeDiaryExecutors> there;
  for (const story::IDiaryExecutor* const each : Get<engine::Container>().GetAll<story::IDiaryExecutor>())
    there.insert(each->Type());
  // Counts all bound executors, including kinds that no switch names, so the number has to change
  // whenever an executor is added or removed.
  EXPECT_EQ(there.size(), 77u);
  for (const auto& row : Get<const story::StorySwitches>().List)
    for (const story::StorySwitch& step : row.Switch)
      EXPECT_EQ(there.count(step.Type), 1u) << engine::NameOf(step.Type);
}

TEST_F(DiaryExecutor, GoesOnWhereItWasWithoutBeginningAnew) {
  Start();
  Happen("quest.end.Chapter.Knocking");
  Play(1);
  EXPECT_THAT(On(), ElementsAre("PiPiRadar", "MarkerRadar"));
  // Put out by the signal and not by a quest, so replaying quest keys would light it again. Only
  // the stored state can keep it out after the next Start.
  Get<story::DiaryExecutorSignal>().Fire(TypeDiaryExecutors::PiPiRadar, false);
  Happen("nothing.of.the.story");
  Start();  // the quest tells of its start again
  EXPECT_THAT(On(), ElementsAre("MarkerRadar"));
}

TEST_F(DiaryExecutor, LooksForNoCardThatThePlayerHas) {
  Start();
  Happen("start.quest.BunkerDiary3");
  EXPECT_THAT(On(), ElementsAre("CreateDrop"));
  // Forgets the CreateDrop of the first half, so that the second half shows what the quest does
  // for a player who has the card.
  Get<core::IDataService>().Delete(story::DiaryExecutor::SAVE_KEY);
  Start();
  // The card has to be there before the quest starts, for that is when CreateDrop is either
  // switched on or passed over.
  Get<core::AddItemGroup>().Fire({.Items = {{"KeyCard", 1}}});
  Happen("start.quest.BunkerDiary3");
  Happen("start.quest.BunkerDiary4");  // the card isn't in the lock yet
  EXPECT_THAT(On(), ElementsAre("SelectDoor", "ShowMoveKeyCard"));
}

TEST_F(DiaryExecutor, NamesStoredExecutorsThatAreGone) {
  Start();
  // One list mixes entries that can't be served with one that can. The log has to give a name
  // where there is one and the bare number 999 where there is none, and the rest of the list must
  // still be taken up.
  Get<core::IDataService>().SetString(story::DiaryExecutor::SAVE_KEY, R"({"Types": [24, 999, 8]})");
  Start();
  EXPECT_THAT(log, Contains(HasSubstr("TraderInLighthouse")));
  EXPECT_THAT(log, Contains(HasSubstr("999")));
  EXPECT_THAT(On(), Contains("MarkerRadar2"));
}

TEST_F(DiaryExecutor, PutsOutInAnOlderLifeWhatHasHadItsDay) {
  Start();
  Get<save::GameDataSaver>().Add("quest.end.BunkerDiary31");
  Get<save::GameDataSaver>().Add("quest.end.BunkerDiary22");
  // Two kinds are stored as on, but the quests recorded above have already ended. Start has to
  // weigh the list against them and drop what is over, not simply trust it.
  Get<core::IDataService>().SetString(story::DiaryExecutor::SAVE_KEY, R"({"Types": [45, 21]})");
  Start();
  EXPECT_THAT(On(), ElementsAre("MarkerRadar4"));  // which other chapters need, too
}

TEST_F(DiaryExecutor, MakesADamagedListAnewFromTheQuests) {
  Start();
  Get<save::GameDataSaver>().Add("quest.end.BunkerDiary32");
  // Types is a string where a list belongs, so nothing can be read from it. The finished quest,
  // recorded before Start, is what the state can be rebuilt from.
  Get<core::IDataService>().SetString(story::DiaryExecutor::SAVE_KEY, R"({"Types": "?", "Begun": []})");
  Start();
  EXPECT_THAT(On(), Contains("QueenTalk"));
}

TEST_F(DiaryExecutor, LeadsNowhereWhileTheStoryPauses) {
  Start();
  // Plays through the diary line in the order of the database, so every quest is checked with all
  // earlier ones started and ended.
  for (const quests::Quest& each : Get<const quests::QuestsDatabase>().GetAll()) {
    if (each.QuestLine != "Diary") continue;
    // Such a quest waits for the end of a chapter, so the moment before its own start is the
    // pause. The check has to stand before the keys below. Each quest of the line needs at least
    // one start event, because front() of an empty list is undefined.
    if (each.EventStart.front().starts_with("quest.end.Chapter."))
      EXPECT_THAT(On(), Each(Not(HasSubstr("MarkerRadar")))) << "before " << each.Uid;
    Happen("start.quest." + each.Uid);
    Happen("quest.end." + each.Uid);
  }
}

TEST_F(DiaryExecutor, StandsStillInTheSandbox) {
  // Has to be set before Start, so that the scene is entered as a sandbox. The quest key that
  // follows must then switch nothing on.
  core::SaveSwitches::SandboxEnabled = true;
  Start();
  Happen("start.quest.BunkerDiary8");
  EXPECT_THAT(On(), IsEmpty());
}

/// A save from before there was a switchboard, whose player has come to this quest.
struct OlderLife {
  // The quest at which the player stands: all diary quests before it count as ended, this one
  // doesn't.
  const char* Quest;
  std::vector<std::string> On;
  // The expected number under kPlane after the save is taken up. In the rows below it goes from 0
  // through 1 to 2 as the story advances.
  int Plane = 0;
  bool IsBlown = false;
};
struct OlderLives : DiaryExecutor, testing::WithParamInterface<OlderLife> {};

TEST_P(OlderLives, AreTakenUpWhereTheyStand) {
  Start();
  auto& gameData = Get<save::GameDataSaver>();
  for (const quests::Quest& each : Get<const quests::QuestsDatabase>().GetAll()) {
    if (each.QuestLine != "Diary") continue;
    // Stops before the quest is recorded as ended, so it stays open. A Uid that isn't in the
    // database would never stop the loop, and the whole line would count as done.
    if (each.Uid == GetParam().Quest) break;
    gameData.Add("quest.end." + each.Uid);
    // Repairs are recorded beside the quest ends, since a player who finished the quest must have
    // made them.
    for (const quests::QuestConditionEntry& condition : each.Conditions)
      if (condition.Visible && condition.Key.starts_with("repair.")) gameData.Add(condition.Key);
  }
  Get<quests::QuestSignals>().Awake.Fire(GetParam().Quest);
  auto& data = Get<core::IDataService>();
  // Deleted only now, because the game that is already running may have written these keys since
  // the first Start. Without them the next Start meets a save that knows quests but no switches.
  for (const char* const key :
       {story::DiaryExecutor::SAVE_KEY, story::DiaryExecutor::kPlane, story::DiaryExecutor::kIsBlown})
    data.Delete(key);
  Start();
  EXPECT_EQ(On(), GetParam().On);
  EXPECT_EQ(Get<core::IDataService>().GetInt(story::DiaryExecutor::kPlane), GetParam().Plane);
  EXPECT_EQ(Get<core::IDataService>().GetBool(story::DiaryExecutor::kIsBlown), GetParam().IsBlown);
}

// For "BunkerDiary16", for example, all earlier diary quests are recorded as ended and the three
// keys are deleted. After Start only StartVideoArea may be on, with a plane of 1 and IsBlown true.
// Lists are compared in order. The quest also names the test, so it has to be unique and made of
// letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(
    Story, OlderLives,
    testing::Values(OlderLife{"BunkerDiary2", {"MarkerRadar", "KnockKnockDoor", "SelectDoor"}},
                    OlderLife{"BunkerDiary4", {"MarkerRadar", "CreateDrop", "SelectDoor", "ShowMoveKeyCard"}},
                    OlderLife{"BunkerDiary5", {"SelectDoor", "MarkerBunkerRadar"}},
                    OlderLife{"BunkerDiary13", {"SetMarkerDropWithCan", "ContainerExplosion"}, 0, true},
                    OlderLife{"BunkerDiary16", {"StartVideoArea"}, 1, true},
                    OlderLife{"BunkerDiary20", {"MarkerRadar4", "TraderDialog"}, 2, true},
                    OlderLife{
                        "LakeHatch",
                        {"DoorLightHouseOpen", "TraderBusy", "TurnOnNewTraderBunker", "HangarTrashRemove",
                         "MarkerRadar5", "OpenLakeBunker", "ComputerInBarn4", "LakeComputer"},
                        2,
                        true},
                    OlderLife{"BunkerDiary47",
                              {"DoorLightHouseOpen", "TraderBusy", "HangarTrashRemove", "ComputerInBarn4",
                               "LakeComputer3", "BridgeReady", "RadioGenerator"},
                              2,
                              true}),
    [](const auto& info) { return std::string(info.param.Quest); });

// Which objects an executor hears of.
struct Marks : Authoring {
  // An executor reduced to its waiting: switched on, it asks for marks of its kind and notes the
  // name of each owner it is told of; switched off, it withdraws the request.
  struct Follower : story::IDiaryExecutor {
    TypeDiaryExecutors Type() const override { return TypeDiaryExecutors::WaterExit; }
    void EnableAction(bool isEnable) override {
      if (!isEnable) return marks.RemoveMarkerWait(*this, Type());
      marks.SetMarkerWait(*this, Type(),
                          [this](story::FindMarkerComponent& mark) { found.push_back(mark.Owner().Name()); });
    }
    explicit Follower(story::GetterForFindMarkers& marks) : marks(marks) {}
    story::GetterForFindMarkers& marks;
    std::vector<std::string> found;
  };

  engine::Object& Build(const char* name, TypeDiaryExecutors kind) {
    engine::Object& thing = engine::Object::Make(name);
    thing.Add<story::FindMarkerComponent>().ForExecutor = kind;
    // The kind is set before this, so the component already knows it when it is injected. The Tick
    // after it lets the getter work, so a test can read found right after Build.
    engine::Inject(scene, thing);
    marks.Tick();
    return thing;
  }

  // Injected components have to meet the very getter that the followers ask, or no mark would
  // reach them.
  Marks() { scene.BindInstance(marks); }
  // Declared before the container, so it is destroyed after it: members go in reverse order.
  story::GetterForFindMarkers marks;
  engine::Container scene;
};

TEST_F(Marks, AreFoundBeforeAndAfterSomebodyLooksForThem) {
  Follower first(marks), second(marks);
  engine::Object& early = Build("Early", TypeDiaryExecutors::WaterExit);
  // An inactive object still has to be found, even when it was switched off before anybody looked.
  early.SetActive(false);
  first.EnableAction(true);
  EXPECT_THAT(first.found, ElementsAre("Early"));
  // A destroyed mark has to leave the getter, so the second follower, who asks later, must not
  // hear of "Early".
  early.DestroyNow();
  second.EnableAction(true);
  Build("Late", TypeDiaryExecutors::WaterExit);
  Build("Other", TypeDiaryExecutors::BunkerNote);
  EXPECT_THAT(first.found, ElementsAre("Early", "Late"));
  EXPECT_THAT(second.found, ElementsAre("Late"));
  // Withdraws one follower only. The other one waits for the same kind and goes on hearing of new
  // marks.
  first.EnableAction(false);
  Build("Later", TypeDiaryExecutors::WaterExit);
  EXPECT_THAT(first.found, ElementsAre("Early", "Late"));
  EXPECT_THAT(second.found, ElementsAre("Late", "Later"));
}

}  // namespace diary_executor_test
