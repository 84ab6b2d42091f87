#include "game/quests/InteractableTutorial.hpp"

#include "engine/base/Text.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Strings.hpp"

namespace game::quests {

using InteractableInterface::kComponentClicked, InteractableInterface::kComponentSelect;
namespace {

std::string FirstOf(const std::vector<Select>& steps) {
  return steps.empty() ? "" : steps.front().Path + "." + steps.front().ComponentUid;
}

}  // namespace

std::string SelectSteps::ToText() const {
  return "m:" + FirstOf(MainSteps) + "\t\ts:" + FirstOf(SupportSteps);
}

InteractableTutorialStepManager::InteractableTutorialStepManager()
    : _componentSelect(kComponentSelect.Read()), _componentClicked(kComponentClicked.Read()) {
  _componentSelect->Update.Listen(this, &InteractableTutorialStepManager::OnSelectElement);
  _componentClicked->Update.Listen(this, &InteractableTutorialStepManager::OnClickElement);
  Load();
}

void InteractableTutorialStepManager::Load() {
  const Saved saved = _dataService.GetObject(_saveKey, Saved());
  if (saved.I < 0 || saved.I >= static_cast<int>(saved.L.size())) return;  // the tutorial has ended
  _selectSteps = saved.L;
  _currentStepIndex = saved.I;
}

void InteractableTutorialStepManager::Clear() {
  UnregisterStep();
  _selectSteps.clear();
  _dataService.Delete(_saveKey);
}

void InteractableTutorialStepManager::Save() {
  _dataService.SetObject(_saveKey, Saved{_currentStepIndex, _selectSteps});
  _dataService.Save(false);
}

void InteractableTutorialStepManager::Initialize() {
  if (!_selectSteps.empty()) SelectStepByIndex(_currentStepIndex);
}

void InteractableTutorialStepManager::SetSelectSteps(const std::string& name,
                                                     const std::vector<SelectSteps>& steps) {
  if (steps.empty() && name != "set0") return DropSelectSteps();
  UnregisterStep();
  if (!steps.empty()) _selectSteps = steps;
  SelectStepByIndex(0);
}

void InteractableTutorialStepManager::DropSelectSteps() {
  UnregisterStep();
  _selectSteps.clear();
  Save();
}

void InteractableTutorialStepManager::SelectStepByIndex(int index) {
  _currentStepIndex = index;
  UnregisterStep();
  if (index < 0 || index >= static_cast<int>(_selectSteps.size()))
    return engine::LogError("SelectStepByIndex => _selectSteps[_currentStepIndex] = null!");
  _now = &_selectSteps[index];
  engine::LogInfo("a tutorial goes on with " + _now->ToText());
  for (const Select& each : _now->SupportSteps) _interface.AddSelectComponent(each.Path, each.ComponentUid);
  _place = 0;
  if (!_now->MainSteps.empty()) MoveTo(0);
  Save();
}

void InteractableTutorialStepManager::UnregisterStep() {
  if (!_now) return;
  for (const auto* const steps : {&_now->SupportSteps, &_now->MainSteps})
    for (const Select& each : *steps) _interface.RemoveSelectComponent(each.Path, each.ComponentUid);
  _now = nullptr;
}

Select InteractableTutorialStepManager::Next() const {
  return _now && _place < _now->MainSteps.size() ? _now->MainSteps[_place] : Select();
}

void InteractableTutorialStepManager::MoveTo(size_t place) {
  _interface.RemoveSelectComponent(Next().Path, Next().ComponentUid);
  _place = place;
  _interface.AddSelectComponent(Next().Path, Next().ComponentUid);
}

/// Goes on in the window that the player has opened, if the tutorial has a step there.
void InteractableTutorialStepManager::OnSelectElement(const Select& selected) {
  if (!selected.ComponentUid.empty() && selected.Path != Next().Path) GoToStepByPath(selected);
}

void InteractableTutorialStepManager::OnClickElement(const Select& pressed) {
  if (!_now || pressed.ComponentUid.empty()) return;
  const bool leadsBack = pressed != Next() && std::ranges::count(_now->SupportSteps, pressed) > 0;
  if (leadsBack && !_now->MainSteps.empty()) return MoveTo(0);  // the window's steps begin anew
  if (leadsBack || pressed == Next()) return GoOn();
  GoToStepByPath(core::Lessons::IslandRunQuest ? Next() : pressed);
}

/// Goes on with the first step in the window of `reached`, if there is one.
void InteractableTutorialStepManager::GoToStepByPath(const Select& reached) {
  if (!_now) return;
  const auto main = std::ranges::find(_now->MainSteps, reached.Path, &Select::Path);
  if (main != _now->MainSteps.end() && *main != reached) MoveTo(main - _now->MainSteps.begin());
}

void InteractableTutorialStepManager::GoOn() {
  if (_place + 1 < _now->MainSteps.size()) return MoveTo(_place + 1);
  if (_currentStepIndex + 1 < static_cast<int>(_selectSteps.size()))
    SelectStepByIndex(_currentStepIndex + 1);
  else
    DropSelectSteps();
}

InteractableTutorialAnalyticManager::InteractableTutorialAnalyticManager()
    : _componentClicked(kComponentClicked.Read()) {
  _componentClicked->Update.Listen(this, &InteractableTutorialAnalyticManager::OnComponentClicked);
}

std::vector<std::string> InteractableTutorialAnalyticManager::Names() const {
  return _dataService.GetObject(_dataKey, Loaded<std::string>()).List;
}

void InteractableTutorialAnalyticManager::StartTutorialSteps(const std::string& name,
                                                             const std::vector<SelectSteps>& steps) {
  Loaded<std::string> names{Names()};
  if (std::ranges::count(names.List, name) > 0) return;
  names.List.push_back(name);
  Loaded<Step> all;
  for (const SelectSteps& each : steps)
    for (const Select& main : each.MainSteps) all.List.push_back({main.Path, main.ComponentUid});
  _dataService.SetObject(_dataKey, names);
  _dataService.SetObject(KeyOf(name), all);
}

void InteractableTutorialAnalyticManager::OnComponentClicked(const Select& pressed) {
  const std::vector<std::string> names = Names();
  if (names.empty()) return;
  auto steps = _dataService.GetObject(KeyOf(names.back()), Loaded<Step>());
  const auto done = std::ranges::find_if(steps.List, [&](const Step& step) {
    return !step.D && Select{step.P, step.C} == pressed;
  });
  if (done == steps.List.end()) return;
  done->D = true;
  _dataService.SetObject(KeyOf(names.back()), steps);
  constexpr int kFirst = 2;  // number 1 is the tutorial's beginning
  _analytics.Event("tutorial", engine::Format("{0}.{1:00}", core::Without(names.back(), "Tutorial"),
                                              done - steps.List.begin() + kFirst));
}

void InteractableTutorialAnalyticManager::Clear() {
  for (const std::string& name : Names()) _dataService.Delete(KeyOf(name));
  _dataService.Delete(_dataKey);
}

InteractableTutorialManager::InteractableTutorialManager() {
  engine::Bound<core::OnInterfaceInitialized>().Listen(&_steps, &InteractableTutorialStepManager::Initialize);
  engine::Bound<UnregisterTutorialStep>().Listen(&_steps, &InteractableTutorialStepManager::DropSelectSteps);
  engine::Bound<RegisterTutorialStep>().Listen(this, &InteractableTutorialManager::SetSelectSteps);
}

void InteractableTutorialManager::SetSelectSteps(const std::string& name,
                                                 const std::vector<SelectSteps>& steps) {
  if (!steps.empty()) _analytics.StartTutorialSteps(name, steps);
  _steps.SetSelectSteps(name, steps);
}

void InteractableTutorialManager::Clear() {
  _steps.Clear();
  _analytics.Clear();
}

}  // namespace game::quests
