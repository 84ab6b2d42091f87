#include "game/hud/QuestFlashing.hpp"

#include "game/core/QuestNames.hpp"

namespace game::hud {

using Kind = quests::QuestType::Kind;

QuestFlashing::QuestFlashing() {
  engine::Bound<quests::QuestStepStart>().Listen(this, &QuestFlashing::OnQuestStep);
  engine::Bound<quests::QuestDone>().Listen(this, &QuestFlashing::OnQuestDone);
  engine::Bound<core::PlayerOnIsland>().Listen(this, &QuestFlashing::OnIsland);
}

void QuestFlashing::OnQuestStep(const std::string& quest, int step) {
  if (_stopTraining.IsStop()) return Stop();
  const quests::Quest* const next = _quests.Get(quest);
  const bool leadsOn = next && step < static_cast<int>(next->QuestTypes.size());
  if (_currentQuest && next != _currentQuest && !leadsOn) return;
  _currentQuest = next;
  _currentQuestStep = step;
  if (!_currentQuest || _currentQuest->Quiet || !CurrentStep()) {
    _currentQuest = nullptr;
    _currentQuestStep = -1;
    return Start(true);
  }
  const quests::QuestType& kind = *CurrentStep();
  if (!_situation.IsAshore() ||
      (kind.Type == Kind::Island && kind.Parameter == std::to_string(_currentIslandIndex.Island)))
    Start(true);
  else
    _map.SetFlashing(true);
}

void QuestFlashing::OnQuestDone(const std::string& quest) {
  if (_currentQuest && _currentQuest->Uid != quest) return;
  _currentQuest = nullptr;
  Start(true);
}

const quests::QuestType* QuestFlashing::CurrentStep() const {
  const bool isStep = _currentQuest && _currentQuestStep >= 0 &&
                      _currentQuestStep < static_cast<int>(_currentQuest->QuestTypes.size());
  return isStep ? &_currentQuest->QuestTypes[_currentQuestStep] : nullptr;
}

void QuestFlashing::Start(bool all) {
  if (!_situation.IsAshore()) _map.SetFlashing(false);
  const quests::QuestType* const step = CurrentStep();
  if (!step || _stopTraining.IsStop()) return Stop();
  if (all) {
    MarkerSelect(step->Parameter, step->Type == Kind::BuildInStation);
    _map.SetFlashing(step->Type == Kind::Island || step->Type == Kind::Anchor);
  } else if (_currentQuest->Uid != "Quest14"_quest) {
    return;
  }
  const bool isBuild = step->Type == Kind::Build && !_situation.IsAshore();
  _crafting.Suggest(isBuild ? step->Parameter : "");
}

void QuestFlashing::Stop() {
  MarkerSelect("", false);
  _crafting.Suggest("");
  _map.SetFlashing(false);
}

void QuestFlashing::MarkerSelect(const std::string& marker, bool show) {
  if (!_markerName.empty()) _markers->SelectMarker(std::exchange(_markerName, ""), false);
  if (!show) return;
  _markerName = marker.substr(0, marker.find(','));
  _markers->SelectMarker(_markerName, true);
}

}  // namespace game::hud
