#include "game/quests/QuestAlertsQueue.hpp"

#include "game/hud/Alerts.hpp"
#include "game/quests/Achievements.hpp"
#include "game/quests/QuestsDatabase.hpp"

namespace game::quests {

void QuestAlertsQueue::Tick() {
  if (_queue.empty() || _isShowAlertNow || !_alerts.IsActive()) return;
  const hud::AlertValue* const row = _data.Get(_queue.front().IsQuest ? "QuestFinish" : "AchievementFinish");
  if (!row) return _queue.clear();
  _isShowAlertNow = true;
  hud::AlertValue alert = *row;
  alert.Icon = Remember(_queue.front());
  _alerts.Show(alert, [this] { OnHide(); });
}

void QuestAlertsQueue::OnHide() {
  if (std::exchange(_isShowAlertNow, false)) _queue.pop_front();
}

/// Keeps what the notice is about, since a tap on the notice leads there. Returns the notice's icon.
std::string QuestAlertsQueue::Remember(const QueueValue& value) const {
  const Quest* const quest = value.IsQuest ? _quests.Get(value.Uid) : nullptr;
  const PoldraAchievement* const achievement = value.IsQuest ? nullptr : _achievements.Get(value.Uid);
  if (!quest && !achievement) return "quest_icon_01";
  ShowQuest = quest;
  ShowAchievement = achievement ? value.Uid : "";
  if (achievement) return achievement->Icon;
  return quest->Conditions.size() == 1 ? quest->Conditions.front().KeyIcon : quest->QuestIcon;
}

}  // namespace game::quests
