#include "game/quests/QuestTextMessage.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "engine/input/Input.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/hud/HudBeltManager.hpp"
#include "game/quests/QuestCounter.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/QuestsNewManager.hpp"

namespace game::quests {
namespace {

constexpr double kAgain = 2;  // seconds

}  // namespace

QuestTextMessage::QuestTextMessage() {
  engine::Bound<core::Pause>().Listen(this, &QuestTextMessage::OnPause);
  engine::Bound<QuestAwake>().Listen(this, &QuestTextMessage::OnAwake);
  engine::Bound<QuestDone>().Listen(this, &QuestTextMessage::OnDone);
}

void QuestTextMessage::OnAwake(const std::string& uid) {
  const Quest* const quest = _quests.Get(uid);
  if (!quest || !(quest->Message || quest->IsCounter)) return;
  std::erase(_lessons, quest);
  _lessons.push_back(quest);
  _lastProgress = -1;
  _next = 0;
}

void QuestTextMessage::OnDone(const std::string& uid) {
  if (std::erase(_lessons, _quests.Get(uid)) == 0) return;
  _lastProgress = -1;
  _next = 0;
  if (_lessons.empty()) _hide.Fire();
}

void QuestTextMessage::Step() {
  if (_lessons.empty()) return;
  const Quest& lesson = *_lessons.back();
  if (lesson.IsCounter) ShowCounter(lesson);
  if (lesson.Message && _lastProgress <= 0) ShowDescription(lesson);
}

bool QuestTextMessage::IsDue() {
  if (engine::clock::Real() < _next) return false;
  _next = engine::clock::Real() + kAgain;
  return true;
}

void QuestTextMessage::ShowDescription(const Quest& lesson) {
  const bool isPlacing = construction::ReplaceSignals::IsReplace;
  const bool hasBegun = isPlacing && !_isPlacing;
  _isPlacing = isPlacing;
  if (!hasBegun && !IsDue()) return;
  const std::string key = "Quest.WindowInfo.Description." + lesson.Uid;
  if (!_localization.Has(key)) return;
  const bool isReady = _counter.IsInWorkshop(lesson.Conditions.front().Key, true);
  const bool isStowed = _belt.GetHookIndex() < 0 && _localization.Has(key + ".Stowed");
  const char* const when = isPlacing                    ? ".Placing"
                           : isReady                    ? ".Ready"
                           : isStowed                   ? ".Stowed"
                           : engine::Input::IsByTouch() ? ""
                                                        : ".ByMouse";
  _show.Fire(_localization.Get(_localization.Has(key + when) ? key + when : key));
}

/// Shows how far the quest is. If the quest also has a description, that is shown until something has been
/// done.
void QuestTextMessage::ShowCounter(const Quest& lesson) {
  const auto* const quest = _journal.Find(lesson.Uid);
  if (!quest || quest->Conditions.empty()) return;
  const int progress = static_cast<int>(quest->Conditions.front().Count);
  const bool isNew = std::exchange(_lastProgress, progress) != progress;
  if ((lesson.Message && progress == 0) || (!isNew && !IsDue())) return;
  _next = engine::clock::Real() + kAgain;
  _show.Fire(engine::Format(_localization.Get("Quest.Condition." + lesson.Uid), progress,
                            static_cast<int>(quest->Conditions.front().Max)));
}

}  // namespace game::quests
