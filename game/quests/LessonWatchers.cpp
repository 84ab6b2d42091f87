#include "game/quests/LessonWatchers.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Tween.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/core/QuestNames.hpp"
#include "game/hud/HudBeltManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/save/GameDataSaver.hpp"

namespace game::quests {

RadarAndLevelAnalyticManager::RadarAndLevelAnalyticManager() {
  engine::Bound<core::StatisticsChange>().Listen(this, &RadarAndLevelAnalyticManager::OnStatisticsChange);
  SendAgain();
  _position->Update.Listen(this, &RadarAndLevelAnalyticManager::OnPosition);
}

/// Counts again what an older version of the game counted too early.
void RadarAndLevelAnalyticManager::SendAgain() {
  if (_statistics.IsLocalEntry("quest.end.BunkerDiary9"_quest))
    for (const char* const key : {"quest.end.BunkerDiary9"_quest, "record.get.Container.Start"}) Add(key);
  if (_eventQuests.IsAlreadyStart("BunkerDiary10"_quest) && !_gameData.Contain("change.plane.now"))
    _gameData.Add("change.plane.now");
}

void RadarAndLevelAnalyticManager::Add(const std::string& key) {
  if (QuestManager::IsLoaded) return _statisticsAdd.Fire(key, 1);
  QuestManager::OnLoad->push_back([key, add = &_statisticsAdd] { add->Fire(key, 1); });
}

int RadarAndLevelAnalyticManager::Level() const {
  const save::PlayerJson* const player = _players.GetPlayerJson();
  return player ? player->Level : 0;
}

void RadarAndLevelAnalyticManager::TellIfReady(bool hasRadar, bool isLevel) {
  if (hasRadar && isLevel) Add("RadarAnd4Level");
}

void RadarAndLevelAnalyticManager::OnPosition(core::PositionType position) {
  _isOnDove = position == core::PositionType::Anchor;
  if (_isOnDove) TellIfReady(_dove.IsItemAlreadyBuild("Radar"), Level() > 2);
}

void RadarAndLevelAnalyticManager::OnStatisticsChange(const std::string& key) {
  if (key == "craft.item.Radar") TellIfReady(true, Level() > 2);
  if (key == "level.up4") TellIfReady(_dove.IsItemAlreadyBuild("Radar"), _isOnDove);
}

StartSkillLearningQuestManager::StartSkillLearningQuestManager() {
  engine::Bound<QuestDone>().Listen(this, &StartSkillLearningQuestManager::OnQuestDone);
}

void StartSkillLearningQuestManager::OnQuestDone(const std::string& uid) {
  if (uid != "EventQuest.BuildCampfire"_quest || _eventQuests.IsAlreadyStart("SkillLearning"_quest)) return;
  _statisticsAdd.Fire("SkillLearningDialog.Start", 1);
  _talk.Fire("Talk.Hands");  // begins after a moment, so that the player sees the fire burn
}

HookWatcher::HookWatcher() { _statisticsHappened.Listen(this, &HookWatcher::OnStatistics); }

/// Quests begin as if a hook were in the belt, so `Tick` reports a missing hook again for each new quest.
void HookWatcher::OnStatistics(const std::string& key, int) {
  if (key.starts_with("start.quest.")) _isAtHand = true;
}

void HookWatcher::Tick() {
  const bool isAtHand = _belt.GetHookIndex() >= 0;
  if (std::exchange(_isAtHand, isAtHand) != isAtHand)
    _statisticsHappened.Fire(isAtHand ? "hook.drawn" : "hook.away", 1);
}

DiaryAndAirplaneTimeOfferStarter::DiaryAndAirplaneTimeOfferStarter() {
  engine::Bound<core::StatisticsChange>().Listen(this,
                                                 &DiaryAndAirplaneTimeOfferStarter::OnStatisticsChanged);
}

void DiaryAndAirplaneTimeOfferStarter::OnStatisticsChanged(const std::string& key) {
  if (_dataService.GetBool(BUY_PLANE_OFFER_KEY, false)) return;
  const bool isPlane = key == "close.AirplaneBroken", isDiary = key == "close.diary.Unknown.Repaired";
  if (key == "repair.now.AirplaneBroken") _repaired = true;
  if (isPlane) _wasSeen = true;
  if (isDiary) _dataService.SetBool(SHOW_DIARY_AIRPLANE_KEY, true);
  const bool isNow =
      (isPlane && _dataService.GetBool(SHOW_DIARY_AIRPLANE_KEY, false)) || (isDiary && _wasSeen);
  if (!isNow) return;
  engine::Later(0.1,
                [this] {  // the view also closes when the airplane has just been repaired
                  if (!_repaired) _statisticsAdd.Fire("need.show.PlaneOffer", 1);
                })
      .RealTime();
}

DebugErrorToAnalytic::DebugErrorToAnalytic() {
  _listening =
      engine::ListenToLog([this](const std::string& message, const std::string&, engine::LogLevel level) {
        if (level != engine::LogLevel::Error) return;
        const std::lock_guard lock(_guard);
        _errors.push_back(message);
      });
}

/// Reports the errors. One such as "[Map] no way there" is reported under its tag "[Map]".
void DebugErrorToAnalytic::Tick() {
  std::vector<std::string> errors;
  {
    const std::lock_guard lock(_guard);
    errors.swap(_errors);
  }
  for (const std::string& error : errors) {
    const size_t end = error.starts_with('[') ? error.find(']') : error.npos;
    if (end == error.npos) {
      _analytics.Event("debug.log.error", error);
      continue;
    }
    const size_t text = std::min(error.find_first_not_of(" \t\n", end + 1), error.size());
    _analytics.Event("debug.log.error", {{error.substr(0, end + 2), error.substr(text)}});
  }
}

FlashRadarIcon::FlashRadarIcon() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &FlashRadarIcon::OnStatistics);
  engine::Bound<core::EndGameTimer>().Listen(this, &FlashRadarIcon::OnEndGameTimer);
}

void FlashRadarIcon::OnStatistics(const std::string& key, int) {
  if (key == "quest.end.Quest22"_quest)
    _pauseTimer = Start(engine::Asset<core::ExtraSettings>("ExtraSettings").RadarIconFlashPauseTime);
}

void FlashRadarIcon::OnEndGameTimer(int id) {
  if (id == _flashTimer) _flashTimer = 0;
  if (id != _pauseTimer || id == 0) return;
  _pauseTimer = 0;
  if (!QuestManager::IslandRunQuest) return;
  _flashTimer = Start(engine::Asset<core::ExtraSettings>("ExtraSettings").RadarIconFlashTimePeriodic);
  OnStatistics("quest.end.Quest22"_quest, 1);
}

}  // namespace game::quests
