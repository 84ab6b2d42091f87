// The button of the play screen that leads to the journal. It shows how much there is to do, and flashes when
// something is new. While a page of the diary is unread, the button leads to that page.
#pragma once

#include "game/core/Statistics.hpp"
#include "game/hud/HudButton.hpp"
#include "game/quests/QuestDoneHint.hpp"
#include "game/quests/QuestEntry.hpp"
#include "game/story/DiarySaver.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::quests {

class QuestManager;
class QuestsNewManager;
struct QuestSignals;

class NewHudQuestManager : public hud::HudButton {
 public:
  NewHudQuestManager();

  void Refresh() override;
  void Press() override;
  /// Opens the diary, at the unread page if there is one.
  void OnDiary();

  void ShowButton(bool isThere, const QuestEntry* first);
  /// Lets a mark flash on the button for a new quest, once no window is open and no lesson runs.
  void ShowNewQuest() { _isNew = true; }

 private:
  void OnDiaryTaken(const story::DiaryValue* page);

  const QuestsNewManager& _journal = engine::Bound();
  const QuestDoneHintManager& _doneHint = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  engine::Ref<engine::Object> _badge;
  engine::Ref<engine::Label> _counter;
  const story::DiaryValue* _lastDiary = nullptr;  // an unread page, or null
  double _busy = 0;                               // game time when the flash last had to wait
  bool _isThere = false, _isNew = false;
  bool _isLast = false;  // the player has done all quests
};

/// Fires `QuestDone` for each finished quest.
class HudQuestManager {
 public:
  HudQuestManager();

 private:
  void OnChange(const std::string& uid);

  const QuestManager& _questManager = engine::Bound();
  QuestSignals& _signals = engine::Bound();
};

}  // namespace game::quests
