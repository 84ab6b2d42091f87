#include "game/quests/DailyQuests.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/scene/Asset.hpp"
#include "game/core/DataService.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/QuestsNewManager.hpp"
#include "game/quests/QuestsProhibited.hpp"

namespace game::quests {
namespace {

constexpr int kHour = 3600, kDay = 24 * kHour;

int SecondOfDay() { return static_cast<int>(engine::clock::Local() / engine::clock::kTicksPerSecond % kDay); }
int Hour() { return SecondOfDay() / kHour; }
int Day(int ago = 0) {
  return engine::clock::DayOfYear(engine::clock::Local() - ago * engine::clock::kTicksPerDay);
}

}  // namespace

DailyQuestsStarter::DailyQuestsStarter() {
  engine::Bound<core::LevelUpSignal>().Listen(this, &DailyQuestsStarter::OnLevelUp);
}

int DailyQuestsStarter::SecondsToNext() {
  const int due = engine::Asset<core::ExtraSettings>("ExtraSettings").HourUpdate * kHour, now = SecondOfDay();
  return now < due ? due - now : due + kDay - now;
}

/// Begins the first daily quests when the player's level allows them.
void DailyQuestsStarter::OnLevelUp(int level) {
  if (_prohibited.IsLevelEnabledForDailyQuests(level) && !_dataService.Has(SAVE_KEY))
    _signals.DailyCheck.Fire();
}

void DailyQuestsStarter::InitAfterStartGame(bool isAllDailyQuestsDone) {
  if (!core::SaveSwitches::SandboxEnabled && IsNeedNewQuests(isAllDailyQuestsDone)) StartNewQuests();
}

bool DailyQuestsStarter::IsNeedNewQuests(bool isAllDone) {
  if (_prohibited.IsLevelProhibitedForDailyQuests()) return false;
  if (!_dataService.Has(SAVE_KEY)) return true;
  _last = _dataService.GetObject(SAVE_KEY, SaveValue());
  const bool isTime = Hour() >= _settings.HourUpdate, isOfNight = _last.Hour < _settings.HourUpdate;
  if (_last.Day == Day()) return isTime && isOfNight && isAllDone;
  // Before `HourUpdate` new quests are due only if none have begun since that hour of yesterday.
  return isTime || isOfNight || _last.Day != Day(1);
}

void DailyQuestsStarter::StartNewQuests() {
  std::vector<const Quest*> next = _quests.GetDailyQuests();
  std::erase_if(next, [&](const Quest* quest) {
    return std::ranges::find(_last.LastStarted, quest->Uid) != _last.LastStarted.end();
  });
  _last.LastStarted.clear();
  for (const Quest* const quest : _quests.GetDailyQuests()) {
    const auto* const row = std::as_const(_journal).Find(quest->Uid);
    const bool isEarned = row && row->State == QuestsNewManager::State::Done;
    isEarned ? _signals.Finish.Fire(quest->Uid) : _signals.Remove.Fire(quest->Uid);
  }
  const size_t wanted = static_cast<size_t>(_settings.QuantityStartQuest);
  if (next.size() < wanted) engine::LogError("there are too few daily quests");
  while (next.size() > wanted)
    next.erase(next.begin() + engine::Chance().Int(0, static_cast<int>(next.size())));
  for (const Quest* const quest : next) _last.LastStarted.push_back(quest->Uid);
  _last.Use.insert(_last.Use.end(), _last.LastStarted.begin(), _last.LastStarted.end());
  if (_last.Use.size() >= 3 * wanted) _last.Use.clear();
  _last.Day = Day();
  _last.Hour = Hour();
  _dataService.SetObject(SAVE_KEY, _last);
  for (const std::string& uid : std::vector(_last.LastStarted)) _signals.Awake.Fire(uid);
  _dataService.Save(false);
  _journal.Refresh();
}

/// Fires only at the hour of new quests, so that midnight takes no nearly finished quest away.
void QuestPanelDailyProhibitedManager::Tick() {
  if (engine::clock::Scale() == 0) return;  // during a film, which may double a prize of these quests
  const bool isTime = Hour() >= _settings.HourUpdate;
  const int part = 2 * Day() + isTime;
  const int before = std::exchange(_part, part);
  if (before >= 0 && before != part && isTime) _dailyCheck.Fire();
}

}  // namespace game::quests
