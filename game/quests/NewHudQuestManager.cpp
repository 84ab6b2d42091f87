#include "game/quests/NewHudQuestManager.hpp"

#include "engine/base/Clock.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestsNewManager.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/WindowKeys.hpp"

namespace game::quests {

using story::OpenJournalPanelValue, story::TabNames;

NewHudQuestManager::NewHudQuestManager()
    : HudButton("Journal"),
      _badge(_view->Owner().Child("Count")),
      _counter(_badge->Child("Label")->Find<engine::Label>()) {
  engine::Bound<story::DiaryLastTaken>().Listen(this, &NewHudQuestManager::OnDiaryTaken);
  engine::Bound<ui::WindowKeys>().SetKey<story::UltraModernJournalView>(Key());
}

void NewHudQuestManager::OnDiaryTaken(const story::DiaryValue* page) {
  if (std::exchange(_lastDiary, page) != page) SetFlashing(page != nullptr);
}

void NewHudQuestManager::ShowButton(bool isThere, const QuestEntry* first) {
  _isThere = isThere;
  _isLast = first && !first->QuestTypes.empty() && first->QuestTypes.front().Type == QuestType::Kind::Last;
}

void NewHudQuestManager::Refresh() {
  _view->Owner().SetActive(_isThere && QuestManager::IsLoaded);
  _view->SetLook(_lastDiary ? 1 : 0);
  const int count = _journal.Count();
  _badge->SetActive(count > 0 && !_lastDiary);
  _counter->SetText(std::to_string(count));
  constexpr double kCalm = 0.5;  // seconds to wait, since another lesson may follow
  if (!_isNew || QuestManager::IsLesson || _windows.OpenWindows() > 1 || _doneHint.IsShowNow())
    _busy = engine::clock::Game();
  if (engine::clock::Game() < _busy + kCalm) return;
  if (std::exchange(_isNew, false)) core::AudioPlayer::PlayInScene(core::SoundType::NewQuest);
  SetFlashing(true);
}

void NewHudQuestManager::Press() {
  if (RefuseIfAttacked() || RefuseIfHookOut()) return;
  if (_lastDiary) return OnDiary();
  if (_isLast) return _windows.Window<ui::AlertPopupManager, std::string>().Fire("QuestSoon");
  _statisticsHappened.Fire("journal.click", 1);
  _windows.Window<story::UltraModernJournalManager, OpenJournalPanelValue>().Fire(
      {.Tab = _journal.TabWithPrize()});
}

void NewHudQuestManager::OnDiary() {
  OpenJournalPanelValue value{.Tab = TabNames::Diary};
  if (_lastDiary) {
    value.Value = _lastDiary->Theme;
    value.Uid = _lastDiary->Uid;
  }
  _windows.Window<story::UltraModernJournalManager, OpenJournalPanelValue>().Fire(value);
}

HudQuestManager::HudQuestManager() { _signals.Change.Listen(this, &HudQuestManager::OnChange); }

void HudQuestManager::OnChange(const std::string& uid) {
  const auto& quests = _questManager.Started();
  const auto quest = std::ranges::find(quests, uid, &QuestEntry::Uid);
  if (quest != quests.end() && quest->State == QuestState::Finished) _signals.Done.Fire(uid);
}

}  // namespace game::quests
