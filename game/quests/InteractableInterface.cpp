#include "game/quests/InteractableInterface.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/quests/QuestSignals.hpp"
#include "game/quests/StopTrainingManager.hpp"

namespace game::quests {

COMPONENT(InteractableWindow)

std::string InteractableWindow::WindowPath() const {
  const engine::Object* const parent = Owner().Parent();
  const auto* const outer = parent ? parent->FindAbove<InteractableWindow>() : nullptr;
  return (outer ? outer->WindowPath() : "Main") + "." + _uid;
}

void InteractableWindow::OnEnabled() {
  if (auto* const all = *InteractableInterface::InteractableManager::Instance) all->Open(*this);
}
void InteractableWindow::OnDisabled() {
  if (auto* const all = *InteractableInterface::InteractableManager::Instance) all->Close(*this);
}

namespace InteractableInterface {
namespace {

Select Split(const std::string& fullPath) {
  const size_t point = fullPath.rfind('.');
  return point == fullPath.npos ? Select{"", fullPath}
                                : Select{fullPath.substr(0, point), fullPath.substr(point + 1)};
}

}  // namespace

InteractableManager::InteractableManager() {
  engine::Bound<UpdateInterfaceTree>().Listen(this, &InteractableManager::Update);
  engine::Bound<RegisterInteractable>().Listen(this, &InteractableManager::AddSelectComponent);
  engine::Bound<UnregisterInteractable>().Listen(this, &InteractableManager::RemoveSelectComponent);
  engine::Bound<SelectComponentNow>().Listen(this, &InteractableManager::OnSelectNow);
  engine::Bound<DeselectComponentNow>().Listen(this, &InteractableManager::OnDeselectNow);
  engine::Bound<QuestAwake>().Listen(this, &InteractableManager::OnQuestAwake);
  engine::Bound<hud::SceneMarkerInteractionHint>().SetPress(
      [this](const std::string& head, const std::string& name) {
        Press({head, name});
      });
  Instance = this;
}

void InteractableManager::AddSelectComponent(const std::string& windowsPath,
                                             const std::string& componentUid) {
  if (windowsPath == hud::SceneMarkerInteractionHint::MARKER_HEAD)
    return _selectMarkerHint.Fire(componentUid, true);
  Want({windowsPath, componentUid});
  Update();
}

void InteractableManager::Want(const Select& wanted) {
  if (std::ranges::count(_wanted, wanted) == 0) _wanted.push_back(wanted);
}

void InteractableManager::RemoveSelectComponent(const std::string& windowsPath,
                                                const std::string& componentUid) {
  std::erase(_wanted, Select{windowsPath, componentUid});
  Update();
}

/// Points at the control at once, also for a player who wants no more hints. An earlier request for the same
/// window goes first.
void InteractableManager::OnSelectNow(const std::string& fullPath) {
  const Select wanted = Split(fullPath);
  Want(wanted);
  if (auto* const target = FindWanted(wanted.Path)) Point(target);
}

void InteractableManager::OnDeselectNow(const std::string& fullPath) {
  const Select wanted = Split(fullPath);
  _selectMarkerHint.Fire(wanted.ComponentUid, false);
  RemoveSelectComponent(wanted.Path, wanted.ComponentUid);
}

void InteractableManager::Open(InteractableWindow& window) {
  _windows.push_back(window);
  Update();
}

void InteractableManager::Close(const InteractableWindow& window) {
  std::erase_if(_windows, [&](const auto& each) { return !each || each.Get() == &window; });
  Update();
}

void InteractableManager::LateStep() {
  _isStale = false;
  const std::string path = FindOpen();
  IInteractableComponent* const target = FindWanted(path);
  Point(_stopTraining.IsStop() ? nullptr : target);
  _componentSelect->SetValue({path, target ? target->ComponentUid() : ""});
}

void InteractableManager::Point(IInteractableComponent* target) {
  if (target && _selected.Get() == target) return;
  if (_selected) {
    _selected->Deselect();
    _selectMarkerHint.Fire(_selected->ComponentUid(), false);
  }
  _selected = target;
  const bool isByHand = target && !target->IsCustomizedSelect();
  _hand.LeadTo(isByHand ? target : nullptr, isByHand ? GetText(*target) : "");
  if (!target) return;
  _deselectAllMarkersHint.Fire();
  target->Select(GetText(*target));
}

/// The text that the hand shows for the target. "" for most targets, which need none.
std::string InteractableManager::GetText(const IInteractableComponent& target) const {
  const std::string name = target.Path() + "." + target.ComponentUid() + ".Name";
  for (const std::string& key : {name, _currentQuest + "." + name})
    if (_localization.Has(key)) return _localization.Get(key);
  return "";
}

IInteractableComponent* InteractableManager::Find(const std::string& path, const std::string& uid) const {
  IInteractableComponent* found = nullptr;
  for (const auto& window : _windows) {
    if (window->WindowPath() != path) continue;
    for (auto* const each : window->Owner().FindAllBelow<IInteractableComponent>()) {
      if (each->ComponentUid() != uid || each->Path() != path) continue;
      if (each->IsCustomizedSelect()) return each;  // a target that needs no hand goes first
      if (!found) found = each;
    }
  }
  return found;
}

engine::Object* InteractableManager::GetComponentTransform(const std::string& windowsPath,
                                                           const std::string& componentUid) const {
  const IInteractableComponent* const found = Find(windowsPath, componentUid);
  return found ? &found->Owner() : nullptr;
}

IInteractableComponent* InteractableManager::FindWanted(const std::string& path) const {
  for (const Select& wanted : _wanted) {
    if (wanted.Path != path) continue;
    if (wanted.ComponentUid.empty()) break;  // a request without a name holds back later ones
    if (IInteractableComponent* const target = Find(path, wanted.ComponentUid)) return target;
  }
  return nullptr;
}

std::string InteractableManager::FindOpen() const {
  for (auto window = _windows.rbegin(); window != _windows.rend(); ++window)
    if (const std::string path = (*window)->WindowPath(); FindWanted(path)) return path;
  return _windows.empty() ? "Main" : _windows.back()->WindowPath();
}

}  // namespace InteractableInterface

}  // namespace game::quests
