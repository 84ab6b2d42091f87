#include "game/quests/QuestManager.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/QuestNames.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/hud/MarkerHints.hpp"
#include "game/hud/QuietMomentQueue.hpp"
#include "game/hud/SplashView.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/quests/AbTestQuestsDublonExecutor.hpp"
#include "game/quests/DailyQuests.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/quests/QuestAlertsQueue.hpp"
#include "game/quests/QuestStarter.hpp"
#include "game/quests/SavedQuests.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/save/UpdateManager.hpp"
#include "game/shop/MailManager.hpp"
#include "game/story/Dialogs.hpp"
#include "game/ui/Localization.hpp"
#include "game/windows/SuperboxManager.hpp"

namespace game::quests {
namespace {

constexpr double kNews = 0.1, kLook = 9;  // seconds until quests are counted anew, with news and without

/// The mark in the world that the quest points at, or "".
std::string MarkerOf(const Quest& quest) {
  for (const SelectStep& step : quest.Interactables)
    for (const std::string& control : step.Controls)
      if (engine::Contains(control, "Markers")) return control;
  return "";
}

/// Whether the save is from before the story's chapters waited for their days.
bool IsOlder(const QuestsJson::JsonQuestEntry& saved, const Quest& quest) {
  const QuestConditionEntry* const day = quest.FindCondition("day.");
  return day && quest.Uid.starts_with("Chapter.") &&
         std::ranges::none_of(saved.I, [](const auto& each) { return each.K.starts_with("day."); });
}

bool IsSuperbox(const std::vector<QuestType>& steps) {
  return !steps.empty() && steps.front().Type == QuestType::Kind::Superbox;
}

/// Whether the map may point at the quest's island. Until all lessons are over, a running lesson allows that
/// only for islands of lessons.
bool MayPin(const Quest& quest, const QuestManager& quests) {
  const bool isTaught = core::Lessons::TutorialDone && !quests.Has("PreEndTutorial"_quest);
  return quest.Message || isTaught || !core::Lessons::IsLesson;
}

}  // namespace

QuestManager::QuestManager() {
  _backpacks.GetLargeBackpack()->Storage->Listen(this, &QuestManager::OnBackpack);
  _quietMoments.Register("Chest", [this] { OpenChest(); });
  _signals.Awake.Listen(this, &QuestManager::OnAwake);
  _signals.Start.Listen(this, &QuestManager::OnStart);
  _signals.Finish.Listen(this, &QuestManager::OnFinish);
  _signals.Done.Listen(this, &QuestManager::OnQuestDone);
  _signals.Remove.Listen(this, &QuestManager::OnRemove);
  _signals.DailyCheck.Listen(this, &QuestManager::OnDailyCheck);
  engine::Bound<core::EndGameTimer>().Listen(this, &QuestManager::OnEndGameTimer);
  _statisticsHappened.Listen(this, &QuestManager::OnStatistics);
  engine::Bound<core::TutorialDone>().Listen(this, &QuestManager::OnDailyCheck);
  engine::Bound<core::UnloadLevel>().Listen(this, &QuestManager::OnUnload);
  _starter.Listen([this](const Quest& quest, bool isDoubled) { OnDone(quest, isDoubled); });
}

void QuestManager::OnUnload() {
  Save();
  _starter.Unlisten();
  IsLoaded = false;  // nothing counts any more
}

QuestEntry* QuestManager::Get(const std::string& uid) {
  const auto found = std::ranges::find(_quests, uid, &QuestEntry::Uid);
  return found == _quests.end() ? nullptr : &*found;
}

bool QuestManager::IsActualQuest(const std::string& uid) const {
  const QuestEntry* const entry = Get(uid);
  return entry && entry->State == QuestState::Awake;
}

bool QuestManager::IsTooEarlyToSail() const {
  if (TutorialDone) return false;
  for (const char* const quest :
       {"Quest12"_quest, "IslandReturn"_quest, "RemoteDoveRun"_quest, "IslandRun"_quest, "IslandDrop"_quest})
    if (IsActualQuest(quest)) return false;
  return true;
}

bool QuestManager::IsComplete(const std::string& uid) {
  QuestEntry* const entry = Get(uid);
  return entry && Count(*entry);
}

void QuestManager::CheckCompleteQuestReturnToDove() {
  const QuestEntry* const entry = Get("Quest12"_quest);
  if (entry && entry->State == QuestState::Awake) _statisticsAdd.Fire("click.return.dove", 1);
}

bool QuestManager::IsEventQuest(const std::string& uid) const {
  const Quest* const quest = _database.Get(uid);
  return quest && !quest->EventStart.empty();
}

void QuestManager::OnAwake(const std::string& uid) {
  const Quest* const quest = _database.Get(uid);
  if (!quest) return;
  AnnounceStep(*quest, 0);
  _startedQuest->SetValue(uid);
  if (IsSuperbox(quest->QuestTypes)) IsNowSuperboxQuestActive = quest;
  if (const QuestEntry* const running = IsEventQuest(uid) ? nullptr : Get(uid)) {
    if (!quest->Quiet) _starter.AddQuestToWindow(*running);
    return;
  }
  Begin(*quest);
  TellStart(*quest);
}

void QuestManager::Begin(const Quest& quest) {
  _markerHints.SetSelectedHit(MarkerOf(quest));
  _dialogs.Start.Fire("StartQuest." + quest.Uid);
  SetLesson(quest, true);
  if (!Get(quest.Uid)) {
    QuestEntry& entry = _quests.emplace_back(quest);
    for (size_t place = 0; place < quest.Conditions.size(); ++place)
      entry.Conditions[place].Value = _counter.Baseline(quest.Conditions[place]);
  }
  SetFlags();
  if (!quest.Quiet) _starter.AddQuestToWindow(*Get(quest.Uid));
  _signals.Change.Fire(quest.Uid);
  if (quest.Conditions.empty()) _signals.Finish.Fire(quest.Uid);
}

void QuestManager::TellStart(const Quest& quest) {
  Check();
  Save();
  GiveItems(quest);
  if (!quest.Quiet) _analytics.StartQuest(quest);
  _pointers.Start.Fire(quest.Uid);
  _statisticsAdd.Fire("start.quest." + quest.Uid, 1);
  if (!quest.Quiet) TellBuilt(quest);
}

/// Reports things that the quest wants built and that the player already has.
void QuestManager::TellBuilt(const Quest& quest) {
  for (const QuestConditionEntry& condition : quest.Conditions) {
    const std::string item = PartOf(condition.Key, -1);
    if (condition.InInventory && engine::Contains(condition.Key, "craft.item") && _counter.Has(item))
      _statisticsHappened.Fire("build.item." + item, 1);
  }
}

void QuestManager::SetFlags() {
  IslandRunQuest = IsActualQuest("IslandRun"_quest);
  IslandDropQuest = Has("IslandDrop"_quest);
  NeedTutorialDrop = Has("IslandDrop"_quest);
  DoveDropQuest = Has("LootDove"_quest);
  IsNowQuestResBunker = Has("ResBunker"_quest);
  IsLesson = std::ranges::any_of(_quests, [](const QuestEntry& each) { return each.Row->Message; });
  FreeBackpack = std::ranges::any_of(_quests, [](const QuestEntry& each) {
    return std::ranges::count(each.Conditions, "craft.item.StartBackpack", &ConditionEntry::Key) > 0;
  });
  LessonItem = "";
  for (const QuestEntry& each : _quests)  // the last quest with a counter decides
    if (each.Row->IsCounter) LessonItem = PartOf(each.Conditions.front().Key, -1);
}

/// Sets or ends what the quest lets the player make for nothing, and which station it wants opened.
void QuestManager::SetLesson(const Quest& quest, bool begins) {
  const QuestConditionEntry* const craft = quest.IsFreeBuild ? quest.FindCondition("craft.item") : nullptr;
  if (craft) {
    const std::string station = PartOf(craft->Key, 2);
    TutorialStationCount = static_cast<int>(craft->Value);
    if (begins || *TutorialStation == station) TutorialStation = begins ? station : "";
  }
  const QuestConditionEntry* const take = quest.FindCondition(".Take.");
  if (!take || quest.Interactables.empty()) return;
  const std::string station = PartOf(take->Key, 0);
  if (begins) return TutorialStationNeedOpen->push_back(station);
  const auto place = std::ranges::find(*TutorialStationNeedOpen, station);
  if (place != TutorialStationNeedOpen->end()) TutorialStationNeedOpen->erase(place);
}

/// Gives the quest's `ItemsStarts`, as far as they are missing. A full backpack gets one more cell for each.
/// Nothing is given while a workshop already makes what the quest asks for.
void QuestManager::GiveItems(const Quest& quest) {
  if (!IsLoaded && !quest.Message) return;  // a loaded quest gives things again only if it is a lesson
  const QuestConditionEntry* const take = quest.FindCondition(".Take.");
  if (take && _counter.IsInWorkshop(take->Key, false)) return;
  for (const core::Ingredient& item : quest.ItemsStarts) {
    int missing = item.Amount - _counter.CountInBackpack(item.Thing.Uid);
    if (!IsLoaded) missing = _counter.FitInBackpack(item.Thing, missing);  // the rest was sent by mail before
    if (missing <= 0) continue;
    if (!_backpacks.GetLargeBackpack()->IsEnoughSpace(item.Thing, missing)) _backpacks.CreateExtend();
    _addItems.Fire(
        {.Items = {{item.Thing.Uid, missing}}, .Placement = "Quest", .IfNotEnoughPlaceThenSendToMail = true});
  }
}

void QuestManager::AnnounceStep(const Quest& quest, int step) {
  if (!_toldSteps.insert(quest.Uid + "." + std::to_string(step)).second) return;
  _signals.QuestStepStart.Fire(quest.Uid, step);
  if (step >= static_cast<int>(quest.QuestTypes.size())) return;
  for (const QuestType& type : quest.QuestTypes)
    if (type.Type == QuestType::Kind::Island && MayPin(quest, *this)) IslandQuest = type.GetIntParameter();
}

bool QuestManager::Count(QuestEntry& entry) {
  const Quest* const quest = entry.Row;
  bool isComplete = true;
  for (const QuestConditionEntry& told : quest->Conditions) {
    const auto condition = std::ranges::find(entry.Conditions, told.Key, &ConditionEntry::Key);
    if (condition == entry.Conditions.end()) continue;
    condition->Count = _counter.Count(told, condition->Value);
    if (condition->Count < told.Value) {
      isComplete = false;
      continue;
    }
    const int step = static_cast<int>(condition - entry.Conditions.begin()) + 1;
    if (!quest->Quiet) _analytics.FinishStep(*quest, step);
    AnnounceStep(*quest, step);
    if (told.IsBaseStep) return true;
  }
  return isComplete;
}

void QuestManager::Check() {
  std::vector<std::string> uids;
  for (const QuestEntry& entry : _quests) uids.push_back(entry.Uid);
  for (const std::string& uid : uids) {  // counting one quest may begin or end others
    QuestEntry* entry = Get(uid);
    const bool isComplete = entry && Count(*entry);
    if (!(entry = Get(uid))) continue;
    if (!isComplete)
      _starter.RefreshQuest(*entry);
    else if (entry->IsNeedTakePrize)
      AwaitPrize(*entry);
    else
      FinishSoon(uid);
  }
}

/// Finishes the quest in a moment. Several end one after the other.
void QuestManager::FinishSoon(const std::string& uid) {
  constexpr float kFirst = 0.01f, kApart = 0.15f;  // seconds
  if (std::ranges::any_of(_questTimers, [&](const auto& timer) { return timer.second == uid; })) return;
  const float wait = kFirst + kApart * static_cast<float>(_questTimers.size());
  _questTimers[_timers.StartWithoutSave(wait, true, false)] = uid;
  _pointers.Done.Fire(uid);  // an open window delays the end, but there is nothing left to point at
}

void QuestManager::AwaitPrize(QuestEntry& entry) {
  if (std::exchange(entry.State, QuestState::Done) != QuestState::Awake) return;
  Save();  // a game that is killed now must not count this end again
  if (!entry.Row->Quiet) _alerts.ShowQuestAlert(entry.Uid);
  _starter.RefreshQuest(entry);
  _statisticsAdd.Fire("quest.end." + entry.Uid, 1);
}

void QuestManager::OnEndGameTimer(int id) {
  if (!IsLoaded) return;  // the scene is over: the quest ends in the next scene, and pays once
  if (id == _dailyTimer) {
    _dailyTimer = -1;
    return OnDailyCheck();
  }
  const auto timer = _questTimers.extract(id);
  if (timer && _windows.OpenWindows() <= 1) OnFinish(timer.mapped());
}

void QuestManager::OnStart(const std::string& uid) {
  QuestEntry* const entry = Get(uid);
  if (!entry) return;
  entry->State = QuestState::Start;
  _signals.Change.Fire(uid);
}

void QuestManager::OnFinish(const std::string& uid) {
  QuestEntry* const entry = Get(uid);
  const Quest* const quest = _database.Get(uid);
  if (!entry || !quest) return;
  const bool isDropped = _isRemoved;  // a dropped quest doesn't count as ended
  const bool isCounted = std::exchange(entry->State, QuestState::Finished) == QuestState::Done;
  SetFlags();
  SetLesson(*quest, false);
  _signals.Change.Fire(uid);
  if (!isDropped) {
    if (!isCounted) _statisticsAdd.Fire("quest.end." + uid, 1);
    _gameData.Add("quest.end." + uid);
  }
  const bool isLast = std::ranges::none_of(_quests, [](const QuestEntry& each) {
    return each.State != QuestState::Finished && IsSuperbox(each.QuestTypes);
  });
  if (IsSuperbox(quest->QuestTypes) && isLast) IsNowSuperboxQuestActive = nullptr;
}

void QuestManager::OnQuestDone(const std::string& uid) {
  QuestEntry* const running = Get(uid);
  const Quest* const quest = _database.Get(uid);
  if (!running || !quest) return;
  QuestEntry entry = *running;
  entry.State = QuestState::Done;
  std::erase_if(_quests, [&](const QuestEntry& each) { return each.Uid == uid; });
  SetFlags();
  if (!quest->Quiet) _starter.DoneQuest(entry, !_isRemoved);
  IslandQuest = -1;
  for (const QuestEntry& each : _quests) {
    const auto island = std::ranges::find(each.QuestTypes, QuestType::Kind::Island, &QuestType::Type);
    if (island == each.QuestTypes.end() || !MayPin(*each.Row, *this)) continue;
    IslandQuest = island->GetIntParameter();
    break;
  }
  _signals.Change.Fire(uid);
  Save();
  if (!quest->Quiet) _analytics.FinishQuest(*quest);
  _pointers.Done.Fire(uid);
}

void QuestManager::OnRemove(const std::string& uid) {
  if (!Has(uid)) return;
  _isRemoved = true;
  OnFinish(uid);
  _isRemoved = false;
}

void QuestManager::OnDone(const Quest& quest, bool isDoubled) {
  if (quest.Quiet) return;
  hud::ItemAdd message{.Icon = quest.QuestIcon, .Name = _localization.Get("QuestDone", "Name")};
  for (const items::CellRef& reward : _rewards.GetAbTestRewards(quest)) {
    const items::Item& item = *reward->Thing();
    if (item.GetUid() == "SuperBox") {
      _windows.OpenWindows() > 1 ? OpenChest() : _quietMoments.Enqueue("Chest");  // at once in the journal
      break;
    }
    const std::string count = "+" + std::to_string(reward->Quantity() * (isDoubled ? 2 : 1));
    message.Subs.push_back(
        {item.Icon, count + " " + _localization.Get(item.GetUid(), "Name"), item.BackgroundIcon});
  }
  if (!_isRemoved) _screenMessage.Fire(message);
}

/// Opens the chest of a quest, unless the player has opened it in the mailbox before.
void QuestManager::OpenChest() {
  std::string chest = "SuperBox";  // the chest's name in older saves
  if (_mail.GetLootboxCount(chest) == 0) chest = "QuestBox";
  if (_mail.GetLootboxCount(chest) == 0) return;
  _windows.Window<windows::SuperboxManager, windows::SuperboxWindowValue>().Fire(
      {.Type = windows::TypeSuperbox::Free, .OnVideoCompleted = [=, this] { _mail.RemoveLootBox(chest); }});
}

void QuestManager::OnDailyCheck() {
  if (!IsLoaded) return;
  _daily.InitAfterStartGame(std::ranges::none_of(
      _quests, [](const QuestEntry& entry) { return entry.Tab == QuestTabType::Daily; }));
}

void QuestManager::OnStatistics(const std::string& key, int) {
  if (key == "player.gameTime") return;
  _hasNews = true;
}

void QuestManager::Tick() {
  if (!IsLoaded || engine::clock::Game() < _lastLook + (_hasNews ? kNews : kLook)) return;
  _hasNews = false;
  _lastLook = engine::clock::Game();
  Check();
}

void QuestManager::Load() {
  constexpr float kDaily = 1.5f;
  if (IsLoaded || core::SaveSwitches::SandboxEnabled) return;
  std::vector<std::string> awake;
  for (const auto& saved : _dataService.GetObject(QuestProgressEntry, QuestsJson()).Quests) {
    const Quest* const quest = _database.Get(saved.U);
    if (!quest) {
      engine::LogWarning("the save has a quest " + saved.U + " that is gone");
      continue;
    }
    if (IsOlder(saved, *quest)) _gameData.Add(QuestCounter::kAhead);
    auto entry = FromJson(saved, *quest, _counter);
    if (!entry || Has(saved.U)) continue;
    // Whatever state the quest was in, it runs on, unless its prize waits.
    if (!entry->IsNeedTakePrize || entry->State != QuestState::Done) entry->State = QuestState::Awake;
    awake.push_back(saved.U);
    _quests.push_back(std::move(*entry));
  }
  SetFlags();
  for (const std::string& uid : awake) _signals.Awake.Fire(uid);
  _dailyTimer = _timers.StartWithoutSave(kDaily, false, false);
  IsLoaded = true;
  for (const auto& call : std::vector(*OnLoad)) call();
  if (save::UpdateManager::IsBunkerUpdateGame) _statisticsAdd.Fire("level.up2", 1);
}

void QuestManager::Save() {
  if (!IsLoaded || core::SaveSwitches::SandboxEnabled) return;
  if (_quests.empty()) return _dataService.Delete(QuestProgressEntry);
  _dataService.SetObject(QuestProgressEntry, ToJson(_quests));
  _dataService.Save(false);
}

void QuestManager::Clear() {
  _dataService.Delete(QuestProgressEntry);
  _quests.clear();
  _questTimers.clear();
  OnLoad->clear();
  IsLoaded = false;  // nothing counts until the new life begins
}

}  // namespace game::quests
