#include "game/hud/ReplacePanel.hpp"

#include "engine/app/Script.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/stations/UIStationComponent.hpp"

namespace game::hud {
namespace {

const engine::script::Command kMove("move", [] {
  engine::Scenes::Services().Get<construction::InitReplace>().Fire();
});

void ShowBlinking(ui::UISimpleButton& button, bool show, bool blink = true) {
  button.Owner().SetActive(show);
  button.Owner().Find<engine::Animator>()->SetBool("Blink", blink);
}

}  // namespace

void ReplacePanel::Listen(const Actions& actions) {
  _hasAnswered = Owner().IsActive() && engine::Input::IsDown("Escape");
  ListenTo(_cancel, actions.Cancel);
  ListenTo(_rotate, actions.Rotate);
  ListenTo(_remove, actions.Remove);
  ListenTo(_replace, actions.Replace);
  ListenTo(_upgrade, actions.Upgrade);
  ListenTo(_getForReplace, actions.GetForReplace);
}

void ReplacePanel::ShowSelecting() {
  Owner().SetActive(true);
  _cancel->Show(true);
  _rotate->Show(false);
  _remove->Show(false);
  ShowBlinking(*_replace, false);
  ShowBlinking(*_getForReplace, true, false);
}

void ReplacePanel::ShowCarrying(bool canRemove) {
  Owner().SetActive(true);
  _cancel->Show(true);
  _rotate->Show(true);
  _remove->Show(canRemove);
  ShowBlinking(*_getForReplace, false);
  ShowBlinking(*_replace, true);
}

void ReplacePanel::ShowAim(bool isThere) {
  _rotate->Show(false);
  _remove->Show(false);
  ShowBlinking(*_getForReplace, _getForReplace->Owner().IsActiveItself(), isThere);
}

void ReplacePanel::Close(ui::Action onEnd) {
  _rotate->Show(false);
  _remove->Show(false);
  ShowBlinking(*_replace, false);
  ShowBlinking(*_getForReplace, false);
  _cancel->Show(false, [this, onEnd = std::move(onEnd)] {
    Owner().SetActive(false);
    ui::Do(onEnd);
  });
}

void ReplacePanel::Act() {
  for (const auto& button : {_replace, _getForReplace})
    if (button->Owner().IsActive()) return button->Click();
}

void ReplacePanel::OnLateFrame() {
  if (!engine::Input::IsDown("Escape") && std::exchange(_hasAnswered, false)) return;
  const std::pair<const char*, ui::UISimpleButton*> keys[] = {
      {"Escape", _cancel}, {"R", _rotate}, {"X", _remove}, {"X", _upgrade}};
  for (const auto& [key, button] : keys)
    if (engine::Input::WentUp(key) && button->Owner().IsActive()) return button->Click();
  if (engine::Input::WentUp("E")) Act();
}

COMPONENT(ReplacePanel)
COMPONENT(WhyNotHint)

void WhyNotHint::OnFrame() {
  const construction::NewBuildRecord older = _renewal->Older();
  ShowOlder(older ? older->Uid : "");
  const std::string toStay = _replacer->WhyNot();
  ShowWhyNot(older || _renewal->IsDone() ? "" : toStay.empty() ? _preview->WhyNot() : toStay);
}

void WhyNotHint::ShowOlder(const std::string& older) {
  if (std::exchange(_older, older) == older) return;
  _upgrade->SetActive(!older.empty());
  if (older.empty()) return;
  _upgrade->FindBelow<engine::Label>()->SetText(
      engine::Format(_localization->Get("Build", "Renew"), _localization->Get(older, "Name")));
}

void WhyNotHint::ShowWhyNot(const std::string& whyNot) {
  if (std::exchange(_whyNot, whyNot) == whyNot) return;
  Owner().Find<engine::Image>()->SetEnabled(!whyNot.empty());
  _lesson->SetEnabled(whyNot.empty());
  Owner().FindBelow<engine::Label>()->SetText(whyNot.empty() ? ""
                                                             : _localization->Get("Build.WhyNot", whyNot));
}

ReplacePanelManager::ReplacePanelManager()
    : _ask(engine::Bound<ui::WindowsController>().Window<ui::YesNoPopupManager, ui::YesNoData>()) {
  _signals.Init.Listen(this, &ReplacePanelManager::OnInit);
  _signals.Highlight.Listen(this, &ReplacePanelManager::OnHighLight);
  _signals.Choose.Listen(this, &ReplacePanelManager::OnChoose);
  _signals.Reset.Listen(this, &ReplacePanelManager::OnReset);
  _signals.Craft.Listen(this, &ReplacePanelManager::OnCraft);
}

void ReplacePanelManager::Listen() {
  _view->Listen({.Cancel = [this] { _view->Close([this] { Close(); }); },
                 .Rotate = [this] { _signals.Rotate.Fire(); },
                 .Replace = [this] { Replace(); },
                 .Remove = [this] { Remove(); },
                 .Upgrade = [this] { _signals.Upgrade.Fire(); },
                 .GetForReplace = [this] { GetForReplace(); }});
}

void ReplacePanelManager::OnInit() {
  _selected = nullptr;
  _isCraftNow = false;
  _view->ShowSelecting();
  _hideBeltBar.Fire(true);
}

void ReplacePanelManager::OnHighLight(bool selected, engine::Object* building) {
  _selected = selected ? building : nullptr;
  _view->ShowAim(selected);
}

void ReplacePanelManager::OnReset() {
  _view->Close();
  _hideBeltBar.Fire(false);
  if (_arms) _arms->Disable();
}

void ReplacePanelManager::OnCraft() {
  _isCraftNow = true;
  _view->ShowCarrying(false);
  _hideBeltBar.Fire(true);
}

void ReplacePanelManager::GetForReplace() {
  if (!_selected) return _alertsShow.Fire("ReplaceBuilding.Init");
  _isIndestructible = !CanBeRemoved(*_selected);
  _signals.Choose.Fire();
  if (_isIndestructible) _alertsShow.Fire("ReplaceBuilding.ChoosePlace");  // this building can only be moved
}

bool ReplacePanelManager::CanBeRemoved(engine::Object& building) {
  const auto* const station = building.Find<stations::UIStationComponent>();
  // A lesson may need a workshop that can't be made again before the lessons end.
  const bool isSpare =
      !station || (core::Lessons::TutorialDone && _items.Get(station->Station).IsDesctructable);
  return isSpare && _build.IsCanDestroy(building.Id());
}

void ReplacePanelManager::Replace() {
  if (_isCraftNow) return _pressButton.Fire(core::TypeButtons::First);
  const bool isNeeded = _selected && !_build.IsCanReplace(_selected->Id());  // buildings may now stand on it
  if (isNeeded || !_preview.IsPreviewRight()) return _alertsShow.Fire("CantBuildHere");
  _signals.Replace.Fire();
}

/// Asks before the building is removed, but not in free building, where nothing is lost.
void ReplacePanelManager::Remove() {
  const ui::Action remove = [this] {
    _signals.Remove.Fire();
    _signals.Init.Fire();
  };
  core::SaveSwitches::SandboxEnabled ? remove() : _ask.Fire({.Uid = "RemoveConstruction", .OnYes = remove});
}

void ReplacePanelManager::Close() {
  if (_selected) _signals.Highlight.Fire(false, nullptr);
  _signals.Reset.Fire();
}

}  // namespace game::hud
