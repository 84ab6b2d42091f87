#include "game/hud/Alerts.hpp"

#include <algorithm>

#include "engine/app/AppEvents.hpp"
#include "engine/base/Text.hpp"
#include "engine/input/Keyboard.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/hud/HudControlsManager.hpp"
#include "game/ui/KeyLabel.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {
namespace {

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

void AlertsWindow::Listen(const ui::Action& onSecondClick) {
  ListenTo(_normalSecondButton, onSecondClick);
  ListenTo(_enemySecondButton, onSecondClick);
}

/// Delays the callback until both lines are active, too.
void AlertsWindow::OnEnabled() {
  engine::Later(*this, 0, [this] { ui::Do(_onEnablePanel); }).RealTime();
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
  animator.ResetTrigger("Hide");  // may be left from hiding a hidden notice
  animator.SetTrigger("Show");
  animator.Owner().FindOrAdd<engine::Group>().TakesPointer = true;
}

void AlertsWindow::HideSecond(bool isEnemy) {
  engine::Animator& animator = *(isEnemy ? _enemyAnimator : _second);
  animator.ResetTrigger("Show");  // may be left from showing a visible notice
  animator.SetTrigger("Hide");
  animator.Owner().FindOrAdd<engine::Group>().TakesPointer = false;  // a hidden notice can't be pressed
}

AlertsManager::AlertsManager() {
  engine::Bound<core::AlertsShow>().Listen(this, &AlertsManager::OnSignalShow);
  engine::Bound<core::NoticeShow>().Listen(this, &AlertsManager::OnNotice);
  engine::Bound<core::AlertsHide>().Listen(this, &AlertsManager::OnSignalHide);
  engine::Bound<core::TutorialAlertsShow>().Listen(this, &AlertsManager::OnTutorialShow);
  engine::Bound<core::TutorialAlertsHide>().Listen(this, &AlertsManager::OnTutorialHide);
  engine::Bound<core::EndGameTimer>().Listen(this, &AlertsManager::OnEndGameTimer);
  engine::Bound<core::UnloadLevel>().Listen(this, &AlertsManager::OnUnload);
  engine::Bound<ui::OnLanguageChanged>().Listen(this, &AlertsManager::OnLanguageChanged);
  engine::KeyboardChanged* const onKeyboard = engine::Bound();
  if (onKeyboard) onKeyboard->Listen(this, &AlertsManager::ShowFirstLine);
}

void AlertsManager::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _view->Owner().MoveToLast();
  _view->ListenOnEnable([this] { OnEnablePanel(); });
}

void AlertsManager::Listen() {
  _view->Listen([this] { OnSecondAlertClick(); });
}

void AlertsManager::Show(const AlertValue& value, ui::Action onHide) {
  _onHide = std::move(onHide);
  _playSound.Fire(value.Sound);
  Show(value);
}

void AlertsManager::OnSignalShow(const std::string& uid) {
  const AlertValue* const value = IsInPlay() ? _data.Get(uid) : nullptr;
  if (!value || !IsUrgent(*value)) return;
  if (value->Type == core::AlertTypes::SecondPermanent) {
    _permanentTimerId.reset();
    _isPermanentRead = false;
  }
  Show(*value);
}

void AlertsManager::OnNotice(const std::string& text) {
  const AlertValue notice{.Type = core::AlertTypes::First, .Priority = 1, .Time = 4, .Txt = text};
  if (IsInPlay() && IsUrgent(notice)) Show(notice);
}

/// Whether the notice may take the place of what its line shows.
bool AlertsManager::IsUrgent(const AlertValue& value) const {
  if (value.Type == core::AlertTypes::First) return value.Priority >= _firstTimerId.Priority;
  const bool isHidden = _lastValue && !IsSeenHere(*_lastValue);  // such as the shark's notice on an island
  return value.Type == core::AlertTypes::SecondPermanent || isHidden ||
         value.Priority > _secondTimerId.Priority;
}

bool AlertsManager::IsSeenHere(const AlertValue& value) const {
  return value.Visible == AlertVisibleType::Everywhere || _situation.Place() == core::PositionType::Anchor;
}

void AlertsManager::Show(const AlertValue& value) {
  const ShowValue shown{value.Time == 0 ? -1 : _timer.Start(value.Time, false, false), value.Priority};
  if (value.Type == core::AlertTypes::First) {
    _firstTimerId = shown;
    _first = value;
    return ShowFirstLine();
  }
  _lastValue = value;
  if (IsSeenHere(value)) ShowAgain(value);
  if (value.Type == core::AlertTypes::SecondPermanent) {
    constexpr float kRead = 15;  // seconds until the notice is hidden
    if (!_permanentTimerId) _permanentTimerId = _timer.Start(kRead, false, false);
    _lastSecondPermanent = value;
    _dataService.SetObject(SAVE_KEY, value);
    _dataService.Save(false);
    return;
  }
  _secondTimerId = shown;
  (value.Type == core::AlertTypes::SecondEnemy ? _isNowShowSecondEnemy : _isNowShowSecond) = true;
}

void AlertsManager::ShowAgain(const AlertValue& value) {
  _view->ShowSecond(_localization.Get(value.Txt), value.Icon, value.Type == core::AlertTypes::SecondEnemy);
}

/// Hides the notice of this type. While the second line shows an enemy's notice, a signal to hide the plain
/// notice changes nothing on the screen, and the other way round.
void AlertsManager::OnSignalHide(core::AlertTypes type) {
  if (!IsInPlay()) return;
  using enum core::AlertTypes;
  const auto isReplacedBy = [this](core::AlertTypes other) {
    return _secondTimerId.Priority != -1 && _lastValue && _lastValue->Type == other;
  };
  if (type == Second && isReplacedBy(SecondEnemy))
    _isNowShowSecond = false;
  else if (type == SecondEnemy && isReplacedBy(Second))
    _isNowShowSecondEnemy = false;
  else
    Hide(type);
}

void AlertsManager::Hide(core::AlertTypes type) {
  using enum core::AlertTypes;
  if (type == First) return HideFirst();
  const bool isReplaced = type != SecondPermanent && _lastValue && _lastValue->Type == SecondPermanent;
  if (_secondTimerId.Priority != -1 && !isReplaced) _view->HideSecond(type == SecondEnemy);
  _secondTimerId = {};
  if (type == Second) _isNowShowSecond = false;
  if (type == SecondEnemy) _isNowShowSecondEnemy = false;
  ui::Do(_onHide);
  if (!_lastSecondPermanent || isReplaced) return;
  if (type != SecondPermanent) return ShowPermanent();
  _lastSecondPermanent.reset();
  _dataService.Delete(SAVE_KEY);
}

void AlertsManager::ShowPermanent() {
  if (_lastSecondPermanent && !_isPermanentRead) Show(AlertValue(*_lastSecondPermanent));
}

void AlertsManager::HideFirst() {
  if (_first) _view->HideFirst();
  _firstTimerId = {};
  _first.reset();
  ShowFirstLine();
}

/// Shows the first line's notice, or the task at hand if there is no notice.
void AlertsManager::ShowFirstLine() {
  if (_first) {
    const std::string& text = _first->Txt;
    if (IsSeenHere(*_first)) _view->ShowFirst(_localization.Has(text) ? _localization.Get(text) : text);
  } else if (!_task.empty()) {
    const std::string text = _localization.Get(_task);
    const bool isName = text != "-" && text != ui::LocalizationManager::NO_TRANSLATE;
    _view->ShowFirst(ui::WithKeys(isName ? text : _task));
  }
}

void AlertsManager::OnEndGameTimer(int id) {
  if (id == _firstTimerId.TimerId) Hide(core::AlertTypes::First);
  if (id == _permanentTimerId) {
    _isPermanentRead = true;
    if (_lastValue && _lastValue->Type == core::AlertTypes::SecondPermanent) _view->HideSecond(false);
  }
  if (id != _secondTimerId.TimerId) return;
  const bool isEnemy = _lastValue && _lastValue->Type == core::AlertTypes::SecondEnemy;
  Hide(isEnemy ? core::AlertTypes::SecondEnemy : core::AlertTypes::Second);
}

void AlertsManager::OnTutorialShow(const std::string& text) {
  _task = text;
  if (!_first) ShowFirstLine();
}

void AlertsManager::OnTutorialHide() {
  _task.clear();
  if (!_first) _view->HideFirst();
}

void AlertsManager::OnLanguageChanged() {
  if (IsActive()) OnEnablePanel();
}

void AlertsManager::OnEnablePanel() {
  ShowFirstLine();
  const auto isLast = [&](core::AlertTypes type) { return _lastValue && _lastValue->Type == type; };
  if ((_isNowShowSecondEnemy && isLast(core::AlertTypes::SecondEnemy)) ||
      (_isNowShowSecond && isLast(core::AlertTypes::Second))) {
    if (IsSeenHere(*_lastValue)) return ShowAgain(*_lastValue);
    return _view->HideSecond(_lastValue->Type == core::AlertTypes::SecondEnemy);
  }
  LoadPermanent();
  ShowPermanent();
}

void AlertsManager::LoadPermanent() {
  _lastSecondPermanent.reset();
  if (!core::SaveSwitches::SandboxEnabled)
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
