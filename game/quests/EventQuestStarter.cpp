#include "game/quests/EventQuestStarter.hpp"

#include <algorithm>

#include "engine/base/Numbers.hpp"
#include "game/analytics/AnalyticsServices.hpp"
#include "game/core/QuestNames.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/SavedQuests.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/save/PlayerJson.hpp"

namespace game::quests {
namespace {

constexpr const char *kEnd = "PreEndTutorial"_quest, *kLevelTold = "bunker.quest.send";

/// Whether the quest asks for a number of catches at sea, whatever they are.
bool IsCatch(const Quest& quest) {
  return !quest.Conditions.empty() && quest.Conditions.front().Key == "container.collected.any";
}

}  // namespace

EventQuestStarter::EventQuestStarter() {
  _started = _dataService.GetObject(kStarted, QuestsForSave()).Quests;
  for (const Quest* const quest : _database.GetEventQuests())
    for (const std::string& event : quest->EventStart) {
      const size_t point = event.rfind('.');
      const auto value = point == event.npos ? std::nullopt : engine::ToNumber<int>(event.substr(point + 1));
      _events.push_back({value ? event.substr(0, point) : event, quest, value.value_or(1)});
    }
  _statisticsHappened.Listen(this, &EventQuestStarter::OnStatisticsChange);
  _quietMoments.Register(kEnd, [this] { _windows.Window<windows::EndTutorWindowManager>().Fire(); });
  SetFlags();
  CheckTutorialEnd();
}

/// Also true for a quest that has ended but is missing in `_started`.
bool EventQuestStarter::IsAlreadyStart(const std::string& quest) const {
  return std::ranges::find(_started, quest) != _started.end() || HasEnded(quest);
}

bool EventQuestStarter::HasEnded(const std::string& quest) const {
  return _gameData.Contain("quest.end." + quest);
}

/// Begins quests again whose progress was lost, since later quests wait for their end.
void EventQuestStarter::Resume() {
  for (const std::string& uid : std::vector(_started)) {
    const Quest* const quest = _database.Get(uid);
    const bool isOver = !quest || HasEnded(uid) || (TutorialDone && (quest->Message || uid == kEnd));
    if (!isOver && !_questManager.Has(uid)) _signals.Awake.Fire(uid);
  }
  if (TutorialDone) BeginForLevel();
  BeginNextCatch();
  _questManager.CheckCompleteQuestReturnToDove();
}

int EventQuestStarter::Level() const {
  return _dataService.GetObject(save::PlayerJson::KEY, save::PlayerJson()).Level + 1;
}

/// Begins the first quest for catches whose turn came while another such quest was running.
void EventQuestStarter::BeginNextCatch() {
  constexpr std::string_view kEnded = "quest.end.", kLevel = "level.up";
  const int level = Level();
  for (const ParseQuest& event : _events) {
    const std::string& start = event.StartEvent;
    const bool isDue =
        start.starts_with(kEnded)
            ? HasEnded(start.substr(kEnded.size()))
            : start.starts_with(kLevel) &&
                  engine::ToNumber<int>(start.substr(kLevel.size())).value_or(level + 1) <= level;
    if (isDue && IsCatch(*event.Quest)) StartQuest(event.Quest->Uid);
  }
}

bool EventQuestStarter::HasCatch() const {
  return std::ranges::any_of(_events, [this](const ParseQuest& event) {
    return IsCatch(*event.Quest) && _questManager.IsActualQuest(event.Quest->Uid);
  });
}

/// Begins the quests that start at the player's level, and at those that he has passed since the scene began,
/// as by late experience from the store. An update may have added some after the player reached his level.
void EventQuestStarter::BeginForLevel() {
  for (int level = std::min(_levelBefore, Level()); level <= Level(); ++level)
    for (const ParseQuest& event : _events)
      if (event.StartEvent == "level.up" + std::to_string(level)) StartQuest(event.Quest->Uid);
}

void EventQuestStarter::SetFlags() {
  const bool isDone = TutorialDone || IsAlreadyStart(kEnd);
  REMOTE_DOVE_MAY_DROP = isDone || IsAlreadyStart("LootDove"_quest);
  IS_END_RADAR_QUEST = isDone || IsAlreadyStart("Quest22"_quest);
  IS_END_ISLAND_QUESTS = isDone || IsAlreadyStart("BuildChest"_quest);
}

void EventQuestStarter::OnStatisticsChange(const std::string& key, int value) {
  if (!QuestManager::IsLoaded) return;
  if (!std::exchange(_isResumed, true)) Resume();
  SetFlags();
  if (key == "no.space.inventory") {
    START_BACKPACK_QUEST_ALREADY_WAS = IsAlreadyStart("StartBackpack"_quest);
    if (START_BACKPACK_QUEST_ALREADY_WAS) return;
  }
  if (key == "player.gameTime") return;
  CheckTutorialEnd();
  std::vector<std::string> due;
  for (const ParseQuest& event : _events)
    if (event.StartEvent == key && event.Value <= value && !IsAlreadyStart(event.Quest->Uid))
      due.push_back(event.Quest->Uid);
  const bool isNext = key.starts_with("quest.end.");
  if (due.empty() && !isNext) return;
  for (const std::string& quest : due) StartQuest(quest);
  if (isNext) BeginNextCatch();
  CheckTutorialEnd();
  SetFlags();
}

void EventQuestStarter::StartQuest(const std::string& uid) {
  if (IsAlreadyStart(uid)) return;  // the start of another quest may have started this one
  if (const Quest* const quest = _database.Get(uid); quest && IsCatch(*quest) && HasCatch()) return;
  if (uid == kEnd) _quietMoments.Enqueue(kEnd);
  if (uid == "BunkerDiary1"_quest) _alertsShow.Fire("RadioCall");
  START_BACKPACK_QUEST_ALREADY_WAS = IsAlreadyStart("StartBackpack"_quest);
  _started.push_back(uid);
  _dataService.SetObject(kStarted, QuestsForSave{_started});
  _dataService.Save(false);
  if (!_questManager.IsComplete(uid)) _signals.Awake.Fire(uid);
}

void EventQuestStarter::CheckTutorialEnd() {
  if (!IsAlreadyStart(kEnd) || std::exchange(_isTutorialTold, true)) return;
  TutorialDone = true;
  _tutorialDone.Fire();
  _attribution.SendTutorialDone();
  CheckLevel();
}

/// Begins the quests of the second level if the player reached that level during the lessons.
void EventQuestStarter::CheckLevel() {
  if (_dataService.GetBool(kLevelTold, false) || !_dataService.Has(save::PlayerJson::KEY)) return;
  if (_dataService.GetObject(save::PlayerJson::KEY, save::PlayerJson()).Level <= 0) return;
  _dataService.SetBool(kLevelTold, true);
  _statisticsHappened.Fire("level.up2", 1);
}

void EventQuestStarter::Clear() {
  _dataService.Delete(kStarted);
  _started.clear();
  TutorialDone = false;
}

}  // namespace game::quests
