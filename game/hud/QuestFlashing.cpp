#include "game/hud/QuestFlashing.hpp"

namespace game::hud {

using Kind = quests::QuestType::Kind;

QuestFlashing::QuestFlashing() {
  engine::Bound<quests::QuestStepStart>().Listen(this, &QuestFlashing::OnQuestStep);
  engine::Bound<quests::QuestDone>().Listen(this, &QuestFlashing::OnQuestDone);
}

void QuestFlashing::OnQuestStep(const std::string& quest, int step) {
  if (_stopTraining.IsStop()) return Stop();
  _currentQuest = _quests.Get(quest);
  _currentQuestStep = step;
  if (!_currentQuest || _currentQuest->Quiet || !CurrentStep()) {
    _currentQuest = nullptr;
    _currentQuestStep = -1;
    return Start(true);
  }
  const quests::QuestType& kind = *CurrentStep();
  if (!_isPlayerOnIsland || (kind.Type == Kind::Island && kind.Parameter == _currentIslandIndex.GetUid()))
    Start(true);
  else
    _view->SelectMapButton(true);
}

void QuestFlashing::OnQuestDone() {
  _currentQuest = nullptr;
  Start(true);
}

const quests::QuestType* QuestFlashing::CurrentStep() const {
  const bool isStep = _currentQuest && _currentQuestStep >= 0 &&
                      _currentQuestStep < static_cast<int>(_currentQuest->QuestTypes.size());
  return isStep ? &_currentQuest->QuestTypes[_currentQuestStep] : nullptr;
}

void QuestFlashing::Start(bool all) {
  if (!_isPlayerOnIsland) _view->SelectMapButton(false);
  const quests::QuestType* const step = CurrentStep();
  if (!step || _stopTraining.IsStop()) return Stop();
  if (all) {
    MarkerSelect(step->Parameter, step->Type == Kind::BuildInStation);
    _view->SelectMapButton(step->Type == Kind::Island || step->Type == Kind::Anchor);
  } else if (_currentQuest->Uid != "Quest14") {
    return;
  }
  const bool isBuild = step->Type == Kind::Build && !_isPlayerOnIsland;
  _view->SelectCraftButton(isBuild);
  _selectorItem = isBuild ? step->Parameter : "";
}

void QuestFlashing::Stop() {
  _selectorItem.clear();
  MarkerSelect("", false);
  _view->SelectCraftButton(false);
  _view->SelectMapButton(false);
}

void QuestFlashing::MarkerSelect(const std::string& marker, bool show) {
  if (!_markerName.empty()) _markers.SelectMarker(std::exchange(_markerName, ""), false);
  if (!show) return;
  _markerName = marker.substr(0, marker.find(','));
  _markers.SelectMarker(_markerName, true);
}

}  // namespace game::hud
