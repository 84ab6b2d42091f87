#include "game/quests/QuestPointers.hpp"

#include <algorithm>

namespace game::quests {

InteractableManager::InteractableManager() {
  engine::Bound<PointerStart>().Listen(this, &InteractableManager::OnQuestStart);
  engine::Bound<PointerDone>().Listen(this, &InteractableManager::OnQuestDone);
  engine::Bound<core::StatisticsHappened>().Listen(this, &InteractableManager::OnStatisticHappened);
  Instance = this;
}

void InteractableManager::EnableInteractable(InteractableComponent& component) {
  _available.push_back(component);
  Point();
}

void InteractableManager::DisableInteractable(InteractableComponent& component) {
  const auto found =
      std::ranges::find_if(_available, [&](const auto& each) { return each.Get() == &component; });
  if (found == _available.end()) return;
  _available.erase(found);
  Point();
}

void InteractableManager::OnQuestStart(const std::string& uid) {
  const Quest* const quest = _quests.Get(uid);
  if (!quest || quest->Interactables.empty()) return;
  std::erase(_current, quest);
  _current.push_back(quest);
}

void InteractableManager::OnQuestDone(const std::string& uid) {
  if (std::erase(_current, _quests.Get(uid)) == 0) return;
  _isPermanent = false;
  _isLeaving = true;
  if (_current.empty()) _event.clear();
  Point();
}

const SelectStep* InteractableManager::Step() const {
  if (_current.empty()) return nullptr;
  for (const SelectStep& step : _current.back()->Interactables)
    if (std::ranges::find(step.StatisticEvents, _event) != step.StatisticEvents.end()) return &step;
  return nullptr;
}

void InteractableManager::OnStatisticHappened(const std::string& key, int) {
  const std::string before = std::exchange(_event, key);
  if (!Step())
    _event = before;
  else
    Point();
}

InteractableComponent* InteractableManager::Find(const std::string& uid) const {
  const auto found =
      std::ranges::find_if(_available, [&](const auto& each) { return each && each->ComponentUid() == uid; });
  return found == _available.end() ? nullptr : found->Get();
}

void InteractableManager::Select(const std::string& uid) {
  if (InteractableComponent* const target = Find(uid)) Select(*target);
}

void InteractableManager::Select(InteractableComponent& target) {
  if (_selecter->Target() == &target) return;
  const std::string text = _localization.Get(target.ComponentUid(), "Name", true);
  _selecter->Select(target, text == "Exception" ? "" : text);
}

/// Where nothing is to be pressed, the hand shows the way out.
void InteractableManager::Point() {
  const SelectStep* const step = Step();
  InteractableComponent* const loot = Find("TakeAll");
  InteractableComponent* next = loot ? loot : Find("Close");
  _isLeaving = _isLeaving && next;
  if (step ? step->Type == InteractableType::Hide : !_isLeaving) {
    _isPermanent = _isPermanent && step;
    return _selecter->Deselect();
  }
  if (_isPermanent && _selecter->Target()) return;
  if (step)
    for (const std::string& control : step->Controls)
      if (InteractableComponent* const seen = Find(control)) next = seen;
  if (!next) return _selecter->Deselect();
  Select(*next);
  _isPermanent = step && step->Type == InteractableType::Permanent;
}

}  // namespace game::quests
