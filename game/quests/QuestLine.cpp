#include "game/quests/QuestLine.hpp"

#include <algorithm>

namespace game::quests {
namespace {

int PlaceOf(const std::string& uid, const std::vector<std::string>& line) {
  const auto found = std::ranges::find(line, uid);
  return found == line.end() ? -1 : static_cast<int>(found - line.begin());
}

}  // namespace

int TutorialManager::CurrentTutorial() const {
  return _currentQuest < 0 ? static_cast<int>(_tutorialQuests.size()) + 1 : _currentQuest;
}

std::string TutorialManager::CurrentTutorialName() const {
  if (_tutorialQuests.empty()) return "";
  return _tutorialQuests[std::clamp(_currentQuest, 0, static_cast<int>(_tutorialQuests.size()) - 1)];
}

int TutorialManager::GetTutorialNumber(const std::string& uid) const { return PlaceOf(uid, _tutorialQuests); }

void RegionQuestLineManager::Start(int index) {
  constexpr int kLessonsNeeded = 14;
  constexpr double kDelay = 4;  // seconds
  if (_tutorial.CurrentTutorial() < kLessonsNeeded || index < 0 || index >= static_cast<int>(_quests.size()))
    return;
  _dataService.SetInt(AWAIT_INDEX, index);
  _delayCall.Stop();
  _delayCall = engine::Later(kDelay, [this, index] {
    if (index != _currentQuest) return;
    _questAwake.Fire(_quests[index]);
    _dataService.SetInt(AWAIT_INDEX, -1);
  });
}

int RegionQuestLineManager::GetTutorialNumber(const std::string& uid) const { return PlaceOf(uid, _quests); }

}  // namespace game::quests
