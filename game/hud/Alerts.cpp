#include "game/hud/Alerts.hpp"

#include <algorithm>

#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/hud/HudControlsManager.hpp"
#include "game/save/SaveSwitches.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {
namespace {

bool IsSeenHere(const AlertValue& value) {
  return value.Visible == AlertVisibleType::Everywhere ||
         HudControlsManager::PlayerPosition == map::PositionType::Anchor;
}

bool IsInPlay() { return engine::Scenes::ActiveName() == "Game"; }

}  // namespace

COMPONENT(AlertsWindow)

const AlertValue* AlertData::Get(const std::string& uid) const {
  const auto row =
      std::find_if(_res.begin(), _res.end(), [&](const AlertValue& each) { return each.Uid == uid; });
  if (row != _res.end()) return &*row;
  engine::LogError("Не найдено оповещение с uid = " + uid);
  return nullptr;
}

void AlertsWindow::Listen(ui::Action onSecondClick) {
  _normalSecondButton->Listen(onSecondClick);
  _enemySecondButton->Listen(std::move(onSecondClick));
}

void AlertsWindow::ShowFirst(const std::string& text) {
  _firstTxt->SetText(text);
  _first->SetBool("Show", true);
}

void AlertsWindow::HideFirst() { _first->SetBool("Show", false); }

void AlertsWindow::ShowSecond(const std::string& text, const std::string& icon, bool isEnemy) {
  _enemyView->SetActive(isEnemy);
  _normalView->SetActive(!isEnemy);
  (isEnemy ? _enemyTxt : _secondTxt)->SetText(text);
  engine::Image& image = *(isEnemy ? _enemyIcon : _secondIcon);
  image.Owner().SetActive(!icon.empty());
  if (!icon.empty()) ui::UISupport::SetSprite(&image, icon);
  engine::Animator& animator = *(isEnemy ? _enemyAnimator : _second);
  animator.ResetTrigger("Hide");  // one that found nothing to hide, or has just come
  animator.SetTrigger("Show");
}

void AlertsWindow::HideSecond(bool isEnemy) { (isEnemy ? _enemyAnimator : _second)->SetTrigger("Hide"); }

AlertsManager::AlertsManager(AlertsShow& show, AlertsHide& hide, TutorialAlertsShow& tutorialShow,
                             TutorialAlertsHide& tutorialHide, const AlertData& data, core::GameTimer& timer,
                             core::EndGameTimer& endTimer, ui::LocalizationManager& localization,
                             AlertsWindow& window, AlertActions& actions, core::UnloadLevel& unloadLevel,
                             save::IDataService& dataService)
    : _timer(timer),
      _data(data),
      _localization(localization),
      _window(window),
      _actions(actions),
      _dataService(dataService) {
  show.Listen(this, &AlertsManager::OnSignalShow);
  hide.Listen(this, &AlertsManager::OnSignalHide);
  tutorialShow.Listen(this, &AlertsManager::OnTutorialShow);
  tutorialHide.Listen(this, &AlertsManager::OnTutorialHide);
  endTimer.Listen(this, &AlertsManager::OnEndGameTimer);
  unloadLevel.Listen(this, &AlertsManager::OnUnload);
}

void AlertsManager::Attach(engine::Object* parent) {
  _window->Attach(parent);
  _window->Owner().MoveToLast();
  _window->Listen([this] { OnSecondAlertClick(); });
  _window->ListenOnEnable([this] { OnEnablePanel(); });
}

void AlertsManager::Show(const AlertValue& value, ui::Action onHide) {
  _onHide = std::move(onHide);
  Show(value);
}

void AlertsManager::OnSignalShow(const std::string& uid) {
  const AlertValue* const value = IsInPlay() ? _data.Get(uid) : nullptr;
  if (value && IsUrgent(*value)) Show(*value);
}

/// Whether it may take the place of what its line shows.
bool AlertsManager::IsUrgent(const AlertValue& value) const {
  if (value.Type == AlertTypes::First) return value.Priority >= _firstTimerId.Priority;
  return value.Type == AlertTypes::SecondPermanent || value.Priority > _secondTimerId.Priority;
}

void AlertsManager::Show(const AlertValue& value) {
  const ShowValue shown{value.Time == 0 ? -1 : _timer.Start(value.Time, false, false), value.Priority};
  if (value.Type == AlertTypes::First) {
    if (IsSeenHere(value)) _window->ShowFirst(_localization.Get(value.Txt));
    _firstTimerId = shown;
    return;
  }
  _lastValue = value;
  if (IsSeenHere(value)) ShowAgain(value);
  if (value.Type == AlertTypes::SecondPermanent) {
    _lastSecondPermanent = value;
    _dataService.SetObject(SAVE_KEY, value);
    _dataService.Save(false);
    return;
  }
  _secondTimerId = shown;
  (value.Type == AlertTypes::SecondEnemy ? _isNowShowSecondEnemy : _isNowShowSecond) = true;
}

void AlertsManager::ShowAgain(const AlertValue& value) {
  _window->ShowSecond(_localization.Get(value.Txt), value.Icon, value.Type == AlertTypes::SecondEnemy);
}

void AlertsManager::OnSignalHide(AlertTypes type) {
  if (IsInPlay()) Hide(type);
}

void AlertsManager::Hide(AlertTypes type) {
  if (type == AlertTypes::First) return HideFirst();
  if (_secondTimerId.Priority != -1) _window->HideSecond(type == AlertTypes::SecondEnemy);
  _secondTimerId = {};
  if (type == AlertTypes::Second) _isNowShowSecond = false;
  if (type == AlertTypes::SecondEnemy) _isNowShowSecondEnemy = false;
  ui::Do(_onHide);
  if (!_lastSecondPermanent) return;
  if (type != AlertTypes::SecondPermanent) return Show(AlertValue(*_lastSecondPermanent));
  _lastSecondPermanent.reset();
  _dataService.Delete(SAVE_KEY);
}

void AlertsManager::HideFirst() {
  if (_firstTimerId.Priority != -1) _window->HideFirst();
  _firstTimerId = {};
  if (!_currentTutorialText.empty()) _window->ShowFirst(_currentTutorialText);
}

void AlertsManager::OnEndGameTimer(int id) {
  if (id == _firstTimerId.TimerId) Hide(AlertTypes::First);
  if (id == _secondTimerId.TimerId) Hide(AlertTypes::Second);
}

void AlertsManager::OnTutorialShow(const std::string& text) {
  _currentTutorialText = _localization.Get(text);
  if (_currentTutorialText == "-" || _currentTutorialText == ui::LocalizationManager::NO_TRANSLATE)
    _currentTutorialText = text;
  if (_firstTimerId.TimerId == -1) _window->ShowFirst(_currentTutorialText);
}

void AlertsManager::OnTutorialHide() {
  _currentTutorialText.clear();
  if (_firstTimerId.TimerId == -1) _window->HideFirst();
}

void AlertsManager::OnEnablePanel() {
  const auto isLast = [&](AlertTypes type) { return _lastValue && _lastValue->Type == type; };
  if ((_isNowShowSecondEnemy && isLast(AlertTypes::SecondEnemy)) ||
      (_isNowShowSecond && isLast(AlertTypes::Second)))
    return ShowAgain(*_lastValue);
  LoadPermanent();
  if (_lastSecondPermanent) Show(AlertValue(*_lastSecondPermanent));
}

void AlertsManager::LoadPermanent() {
  _lastSecondPermanent.reset();
  if (!save::SaveSwitches::SandboxEnabled)
    _lastSecondPermanent = _dataService.GetObject<AlertValue>(SAVE_KEY);
}

void AlertsManager::OnSecondAlertClick() {
  if (_lastValue) _actions.Act(_lastValue->Action, std::string(_lastValue->AlertActionParameter));
}

void AlertsManager::OnUnload() {
  _lastSecondPermanent.reset();
  _lastValue.reset();
  engine::AnySignal::Forget(this, sizeof *this);
}

}  // namespace game::hud
