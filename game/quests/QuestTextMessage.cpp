#include "game/quests/QuestTextMessage.hpp"

#include "engine/base/Clock.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/QuestsNewManager.hpp"

namespace game::quests {

QuestTextMessage::QuestTextMessage() {
  engine::Bound<core::Pause>().Listen(this, &QuestTextMessage::OnPause);
  engine::Bound<QuestAwake>().Listen(this, &QuestTextMessage::OnAwake);
  engine::Bound<QuestDone>().Listen(this, &QuestTextMessage::OnDone);
}

void QuestTextMessage::OnAwake(const std::string& uid) {
  _described.clear();
  const Quest* const quest = _quests.Get(uid);
  if (!quest) return;
  if (quest->Message) _described = uid;
  if (quest->IsCounter) {
    _counted = uid;
    _lastProgress = -1;
  }
}

void QuestTextMessage::OnDone(const std::string& uid) {
  if (_described != uid && _counted != uid) return;
  if (_described == uid) _described.clear();
  if (_counted == uid) _counted.clear();
  _hide.Fire();
}

void QuestTextMessage::Step() {
  if (!_counted.empty())
    ShowCounter();
  else if (!_described.empty())
    ShowDescription();
}

bool QuestTextMessage::IsDue() {
  constexpr double kAgain = 2;
  if (engine::clock::Real() < _next) return false;
  _next = engine::clock::Real() + kAgain;
  return true;
}

void QuestTextMessage::ShowDescription() {
  if (!IsDue()) return;
  const std::string text = _localization.Get("Quest.WindowInfo.Description." + _described);
  if (text == "No Translations")
    _described.clear();
  else
    _show.Fire(text);
}

void QuestTextMessage::ShowCounter() {
  const auto* const quest = _journal.Find(_counted);
  if (!quest || quest->Conditions.empty()) return;
  const int progress = static_cast<int>(quest->Conditions.front().Count);
  if (progress == _lastProgress && !IsDue()) return;
  _lastProgress = progress;
  _show.Fire(engine::Format(_localization.Get("Quest.Condition." + _counted), progress,
                            static_cast<int>(quest->Conditions.front().Max)));
}

}  // namespace game::quests
