#include "game/quests/Achievements.hpp"

#include <algorithm>
#include <array>

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Asset.hpp"
#include "game/items/Items.hpp"
#include "game/quests/QuestAlertsQueue.hpp"
#include "game/quests/QuestsProhibited.hpp"
#include "game/save/SaveSignals.hpp"

namespace game::quests {
namespace {

using Types = PoldraAchievementTypes;

/// Which statistics count for which type of achievement. The first key that the statistic contains decides.
const std::array<std::pair<std::string, Types>, 6> kKeys{{{"achi.collect.", Types::Collect},
                                                          {"achi.craft.", Types::Craft},
                                                          {"achi.build.", Types::Build},
                                                          {"achi.use.", Types::Use},
                                                          {"achi.travel.", Types::Travel},
                                                          {"achi.complete.", Types::Complete}}};

auto KeyOf(const std::string& statistic) {
  return std::ranges::find_if(kKeys, [&](const auto& key) { return engine::Contains(statistic, key.first); });
}

}  // namespace

std::string AchievementsData::GetIcon(const std::string& uid) const {
  const PoldraAchievement* const row = Get(uid);
  return row ? row->Icon : "";
}

const PoldraAchievement* AchievementsData::Get(const std::string& uid) const {
  const auto found = std::ranges::find(_data, uid, &PoldraAchievement::Uid);
  return found == _data.end() ? nullptr : &*found;
}

void AchievementsData::AfterLoad() {
  const auto& items = engine::Asset<items::Items>("Items");
  std::erase_if(_data, [](const PoldraAchievement& each) {
    const bool feedsItself = each.Type == Types::Complete && each.Task == "Complete";
    if (feedsItself)
      engine::LogError("achievements.tsv: " + each.Uid + " counts itself; the row is left out");
    return feedsItself;
  });
  for (PoldraAchievement& each : _data) {
    std::erase_if(each.Rewards, [&](const items::ItemForAdd& reward) { return !items.Contains(reward.Uid); });
    if (each.Type != Types::Travel && each.Type != Types::Complete)
      items.Expect(each.Task, "achievements.tsv: " + each.Uid);
  }
}

AchievementsManager::AchievementsManager() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &AchievementsManager::OnStatistics);
  _update.Listen(this, &AchievementsManager::OnUpdate);
  engine::Bound<save::BeforeGameSave>().Listen(this, &AchievementsManager::OnBeforeGameSave);
  engine::Bound<core::LevelUpSignal>().Listen(this, &AchievementsManager::OnLevelUp);
}

bool AchievementsManager::IsEarning(const std::string& key) { return KeyOf(key) != kKeys.end(); }

void AchievementsManager::Load() {
  _list = _dataService.GetObject(SAVE_KEY, SaveValue()).Value;
  if (_list.empty()) {
    if (!_prohibited.IsLevelProhibitedForAchievements()) _list = _data.Get();
  } else {
    std::erase_if(_list, [&](const PoldraAchievement& each) { return !_data.Get(each.Uid); });
    for (PoldraAchievement& each : _list) Refresh(each);
  }
  _update.Fire(&_list, false);
}

/// Takes the icon from the table, and also the rewards if a saved reward no longer exists.
void AchievementsManager::Refresh(PoldraAchievement& achievement) const {
  const PoldraAchievement& told = *_data.Get(achievement.Uid);
  const auto isGone = [&](const items::ItemForAdd& reward) {
    return !_items.Expect(reward.Uid, "the saved achievement " + achievement.Uid);
  };
  if (std::ranges::any_of(achievement.Rewards, isGone)) achievement.Rewards = told.Rewards;
  achievement.Icon = told.Icon;
  achievement.IsChanged = true;
}

void AchievementsManager::OnLevelUp(int level) {
  if (_prohibited.IsLevelEnabledForAchievements(level) && _list.empty()) Load();
}

void AchievementsManager::OnStatistics(const std::string& key, int total) {
  const auto kind = KeyOf(key);
  if (kind == kKeys.end() || key.size() < kind->first.size()) return;
  const std::string task = key.substr(kind->first.size());
  const auto found = std::ranges::find_if(
      _list, [&](const PoldraAchievement& each) { return each.Type == kind->second && each.Task == task; });
  if (found == _list.end()) return;
  if (kind->second != Types::Complete)
    _statisticsAdd.Fire("achi.complete." + std::string(engine::NameOf(kind->second)), 1);
  if (!found->Done() && total >= found->TaskQuantity) _alerts.ShowAchievementAlert(found->Uid);
  found->CurrentQuantity = std::min(total, found->TaskQuantity);
  found->IsChanged = true;
  _isStored = false;
}

void AchievementsManager::OnUpdate(Achievements*, bool) {
  _isStored = false;
  Store();
  _dataService.Save(false);
}

void AchievementsManager::Store() {
  if (_list.empty() || std::exchange(_isStored, true)) return;
  _dataService.SetObject(SAVE_KEY, SaveValue{_list});
  _dataService.Save(false);
}

}  // namespace game::quests
