// Explains the controls when the game runs for the first time, each until the player has used it.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/interface/Controls.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/ui/Joypads.hpp"

namespace game::quests {
class QuestManager;
}
namespace game::hud {

struct UITutorialElement {
  std::string _uid;  // the name of the step in `TutorialStepDone`
  engine::Ref<engine::Object> _element, _background;
  FIELDS(UITutorialElement, _uid, _element, _background)
};

/// Explains the controls, and begins the quests: at once when the game runs for the first time, else some
/// seconds later, or when the first window opens.
class UITutorialView : public engine::Component {
 public:
  /// Whether the controls are to be explained in this scene.
  static inline engine::OfScene<bool> IsStart{false};

  void Inject(core::TutorialStepDone& stepDone, core::TutorialAlertsShow& alertsShow,
              core::TutorialAlertsHide& alertsHide, analytics::AnalyticsPoldra& analytics,
              core::StatisticsManager& statistics, core::StatisticsAdd& statisticsAdd,
              quests::QuestManager& questManager, core::TutorialDone& tutorialDone, core::Pause& pause);

  void Listen();
  void StartTutorial();

 private:
  void OnStarted() override;
  void OnFrame() override;
  void OnPause(bool isPause);
  bool IsFirstLaunch() const;
  void BeginQuests();
  void ShowElement();
  void HideElement();
  void Explain();
  void Next(std::string uid);
  void OnTutorialDone();
  void Close();
  void End();

  std::vector<UITutorialElement> _tutorial;
  engine::Ref<engine::Image> _background;
  FIELDS(UITutorialView, _tutorial, _background)

  core::TutorialStepDone* _stepDone = nullptr;
  core::TutorialAlertsShow* _tutorialAlertsShow = nullptr;
  core::TutorialAlertsHide* _tutorialAlertsHide = nullptr;
  analytics::AnalyticsPoldra* _analytics = nullptr;
  core::StatisticsManager* _statistics = nullptr;
  core::StatisticsAdd* _statisticsAdd = nullptr;
  quests::QuestManager* _questManager = nullptr;

  const UITutorialElement* _currentElement = nullptr;
  size_t _currentIndex = 0;
  bool _listen = false, _isByTouch = false;
  std::optional<double> _questsStart;  // in game time, while the quests wait
};

/// A finger that shows how to push the stick around, until the player does so.
class TutorMoveFingerRotate : public engine::Component {
 private:
  void OnStarted() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;
  void OnTouch() { _move = false; }

  float _radius = 80, _speed = 2;  // radians a second
  glm::vec3 _localFigerDown{0, -45, 0};
  engine::Ref<ui::UIStick> _uiStick;
  engine::Ref<engine::Object> _stick;  // the stick's knob
  FIELDS(TutorMoveFingerRotate, _radius, _speed, _localFigerDown, _uiStick, _stick)

  float _degree = 0;
  glm::vec3 _localCenterFinger{0}, _localCenterStick{0};
  bool _move = true;
};

}  // namespace game::hud
