#include "game/hud/TutorialView.hpp"

#include "engine/base/Clock.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::hud {
namespace {

constexpr double kQuestsWait = 4;
constexpr const char *kFirstStart = "quest.first.start", *kLaunches = "player.gameLaunch";
constexpr const char *kTitle = "control", *kLeft = "control_left", *kRight = "control_right";

}  // namespace

COMPONENT(UITutorialView)
COMPONENT(TutorMoveFingerRotate)

void UITutorialView::Inject(core::TutorialStepDone& stepDone, core::TutorialAlertsShow& alertsShow,
                            core::TutorialAlertsHide& alertsHide, analytics::AnalyticsPoldra& analytics,
                            core::StatisticsManager& statistics, core::StatisticsAdd& statisticsAdd,
                            quests::QuestManager& questManager, core::TutorialDone& tutorialDone,
                            core::Pause& pause) {
  tutorialDone.Leave(this, &UITutorialView::OnTutorialDone);
  tutorialDone.Listen(this, &UITutorialView::OnTutorialDone);
  pause.Leave(this, &UITutorialView::OnPause);
  pause.Listen(this, &UITutorialView::OnPause);
  _stepDone = &stepDone;
  _tutorialAlertsShow = &alertsShow;
  _tutorialAlertsHide = &alertsHide;
  _analytics = &analytics;
  _statistics = &statistics;
  _statisticsAdd = &statisticsAdd;
  _questManager = &questManager;
}

bool UITutorialView::IsFirstLaunch() const {
  return _statistics->Get(kLaunches) <= 1 && !_statistics->GetGlobalEntry(kLaunches);
}

void UITutorialView::OnStarted() {
  if (core::SaveSwitches::SandboxEnabled) return _statistics->OnAdd(kFirstStart, 1);
  if (IsFirstLaunch()) {
    IsStart = true;
    _questManager->Load();
  } else {
    _questsStart = engine::clock::Game() + kQuestsWait;
  }
  Owner().MoveToLast();
}

void UITutorialView::OnFrame() {
  if (_currentElement && _isByTouch != engine::Input::IsByTouch()) Explain();
  if (_questsStart && engine::clock::Game() >= *_questsStart) BeginQuests();
}

/// The quests begin once the first window has opened, because what the player does there counts for them.
void UITutorialView::OnPause(bool isPause) {
  if (isPause && _questsStart) engine::Later(*this, 0, [this] { BeginQuests(); }).RealTime();
}

void UITutorialView::BeginQuests() {
  if (!std::exchange(_questsStart, std::nullopt)) return;
  _questManager->Load();
  _statistics->OnAdd(kFirstStart, 1);
}

void UITutorialView::Listen() {
  if (_currentIndex > 0 || !IsStart || std::exchange(_listen, true)) return;
  _stepDone->Listen(this, &UITutorialView::Next);
}

void UITutorialView::StartTutorial() {
  _analytics->StartFakeQuest(kTitle, kLeft);
  _background->Owner().SetActive(true);
  ShowElement();
}

void UITutorialView::ShowElement() {
  if (_currentElement) return;
  if (_currentIndex >= _tutorial.size()) return End();
  _currentElement = &_tutorial[_currentIndex];
  _currentElement->_element->SetActive(true);
  ui::SceneObjectHelpers::Activate(_currentElement->_background);
  _currentElement->_element->MoveToLast();  // so that the finger is seen over the stick
  Explain();
}

void UITutorialView::Explain() {
  _isByTouch = engine::Input::IsByTouch();
  _tutorialAlertsShow->Fire("Tutorial." + _currentElement->_uid + (_isByTouch ? ".ByTouch" : ""));
}

void UITutorialView::HideElement() {
  _currentElement->_element->SetActive(false);
  ui::SceneObjectHelpers::Deactivate(_currentElement->_background);
  _currentElement = nullptr;
  _tutorialAlertsHide->Fire();
}

void UITutorialView::Next(std::string uid) {
  if (!_currentElement || _currentElement->_uid != uid) return;
  HideElement();
  _analytics->FinishFakeQuest(kTitle, kLeft);
  _analytics->StartFakeQuest(kTitle, kRight);
  ++_currentIndex;
  ShowElement();
}

/// Ends the explanation: a player who has finished all lessons knows how to walk.
void UITutorialView::OnTutorialDone() {
  if (_currentElement) HideElement();
  _currentIndex = _tutorial.size();
  Close();
}

void UITutorialView::Close() {
  IsStart = false;
  _stepDone->Leave(this, &UITutorialView::Next);
  _background->Owner().SetActive(false);
}

void UITutorialView::End() {
  _analytics->FinishFakeQuest(kTitle, kRight);
  Close();
  _statisticsAdd->Fire(kFirstStart, 1);
}

void TutorMoveFingerRotate::OnStarted() {
  _localCenterFinger = Owner().LocalPosition();
  _localCenterStick = _stick->LocalPosition();
}

void TutorMoveFingerRotate::OnEnabled() {
  _move = true;
  _uiStick->OnTouch.Listen(this, &TutorMoveFingerRotate::OnTouch);
}

void TutorMoveFingerRotate::OnDisabled() {
  if (_uiStick) _uiStick->OnTouch.Leave(this, &TutorMoveFingerRotate::OnTouch);
  if (_move && _stick) _stick->SetLocalPosition(_localCenterStick);  // nobody holds the stick
}

void TutorMoveFingerRotate::OnFrame() {
  if (!_move) return Owner().SetPosition(_stick->Position());
  const glm::vec3 way(std::cos(_degree) * _radius, std::sin(_degree) * _radius, 0);
  Owner().SetLocalPosition(_localCenterFinger + _localFigerDown + way);
  _stick->SetLocalPosition(_localCenterStick + way);
  _degree -= _speed * engine::clock::Delta();
}

}  // namespace game::hud
