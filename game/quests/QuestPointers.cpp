#include "game/quests/QuestPointers.hpp"

#include <algorithm>

namespace game::quests {

InteractableManager::InteractableManager() {
  engine::Bound<InteractableStart>().Listen(this, &InteractableManager::OnQuestStart);
  engine::Bound<InteractableDone>().Listen(this, &InteractableManager::OnQuestDone);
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
  std::erase_if(_current, [=](const Lead& lead) { return lead.Quest == quest; });
  _current.push_back({quest});
}

void InteractableManager::OnQuestDone(const std::string& uid) {
  if (std::erase_if(_current, [&](const Lead& lead) { return lead.Quest->Uid == uid; }) == 0) return;
  _isPermanent = false;
  _isLeaving = true;
  Point();
}

void InteractableManager::OnStatisticHappened(const std::string& key, int) {
  bool isNext = false;
  for (Lead& lead : _current)
    for (const SelectStep& step : lead.Quest->Interactables)
      if (std::ranges::find(step.StatisticEvents, key) != step.StatisticEvents.end()) {
        isNext = std::exchange(lead.Step, &step) != &step || isNext;
        break;
      }
  if (isNext) Point();
}

InteractableComponent* InteractableManager::Find(const std::string& uid) const {
  for (auto each = _available.rbegin(); each != _available.rend(); ++each)  // controls shown last are on top
    if (*each && (*each)->ComponentUid() == uid) return each->Get();
  return nullptr;
}

InteractableComponent* InteractableManager::Find(const SelectStep* step) const {
  InteractableComponent* last = nullptr;
  if (step && step->Type != InteractableType::Hide)
    for (const std::string& control : step->Controls)
      if (InteractableComponent* const seen = Find(control)) last = seen;
  return last;
}

const SelectStep* InteractableManager::Step() const {
  const auto lead =
      std::find_if(_current.rbegin(), _current.rend(), [](const Lead& each) { return each.Step; });
  return lead == _current.rend() ? nullptr : lead->Step;
}

InteractableComponent* InteractableManager::FindOther() const {
  for (auto lead = _current.rbegin(); lead != _current.rend(); ++lead)
    if (InteractableComponent* const seen = Find(lead->Step)) return seen;
  return nullptr;
}

void InteractableManager::Select(const std::string& uid) {
  InteractableComponent* const target = Find(uid);
  if (target && !_isLed) Select(*target);
}

void InteractableManager::Deselect() {
  if (!_isLed) _selecter->Deselect();
}

void InteractableManager::LeadTo(IInteractableComponent* target, const std::string& text) {
  const bool wasLed = std::exchange(_isLed, target != nullptr);
  if (target) return _selecter->Select(*target, text);
  if (!wasLed) return;
  _selecter->Deselect();
  Point();
}

void InteractableManager::Select(InteractableComponent& target) {
  if (_selecter->Target() == &target) return;
  const std::string name = target.ComponentUid() + ".Name";  // most controls need no text
  _selecter->Select(target, _localization.Has(name) ? _localization.Get(name) : "");
}

/// Leads the hand to what the present step wants. In a window where no quest wants a press, the hand shows
/// the way out.
void InteractableManager::Point() {
  if (_isLed || !_selecter) return;
  const SelectStep* const step = Step();
  InteractableComponent* const loot = Find("TakeAll");
  InteractableComponent* next = loot ? loot : Find("Close");
  _isLeaving = _isLeaving && next;
  if (step ? step->Type == InteractableType::Hide : !_isLeaving) {
    _isPermanent = _isPermanent && step;
    return _selecter->Deselect();
  }
  if (_isPermanent && _selecter->Target()) return;
  if (InteractableComponent* const wanted = Find(step))
    next = wanted;
  else if (InteractableComponent* const other = next && !loot ? FindOther() : nullptr)
    next = other;
  if (!next) return _selecter->Deselect();
  Select(*next);
  _isPermanent = step && step->Type == InteractableType::Permanent;
}

}  // namespace game::quests
