// Shows finished quests and achievements on the play screen, one after the other.
#pragma once

#include <deque>
#include <string>

#include "engine/base/Lasting.hpp"
#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "game/quests/Quest.hpp"

namespace game::hud {
class AlertData;
class AlertsManager;
}  // namespace game::hud

namespace game::quests {

class AchievementsData;
class QuestsDatabase;

class QuestAlertsQueue : public engine::ITickable {
 public:
  // The quest or achievement that was shown last. The other of the two is empty.
  static inline engine::OfScene<const Quest*> ShowQuest{nullptr};
  static inline engine::OfScene<std::string> ShowAchievement{};

  void ShowQuestAlert(const std::string& uid) { _queue.push_back({true, uid}); }
  void ShowAchievementAlert(const std::string& uid) { _queue.push_back({false, uid}); }
  void Tick() override;

 private:
  struct QueueValue {
    bool IsQuest = false;
    std::string Uid;
  };

  std::string Remember(const QueueValue& value) const;
  void OnHide();

  const hud::AlertData& _data = engine::Bound();
  hud::AlertsManager& _alerts = engine::Bound();
  const QuestsDatabase& _quests = engine::Bound();
  const AchievementsData& _achievements = engine::Bound();
  std::deque<QueueValue> _queue;
  bool _isShowAlertNow = false;
};

}  // namespace game::quests
