// Hints over the buttons of a window, one after the other: each comes after a while, or at a tap.
#pragma once

#include <string>
#include <vector>

#include "game/ui/Buttons.hpp"

namespace game::quests {

class GameOverInteractableGroup : public engine::Component {
 public:
  /// Gives each hint its text. Without texts no hints are shown. Throws for any other number of texts.
  void Show(const std::vector<std::string>& texts, ui::Action onTutorialDone);
  /// Begins the wait for the next hint anew.
  void DoShow();

 private:
  void OnStarted() override;
  engine::Routine Walk();

  std::vector<engine::Ref<engine::Object>> _interactables;  // the hints, each with a label
  engine::Ref<ui::UISimpleButton> _tapButton;               // over the whole screen
  engine::Ref<engine::Object> _tutorRect;                   // shown once the hints are over
  ui::Action _start;                                        // begins the hints once the window is shown
  ui::Action _onTutorialDone;
  size_t _currentStep = 0;
  engine::RunningRoutine _walk;
  bool _isTapped = false;
  FIELDS(GameOverInteractableGroup, _interactables, _tapButton, _tutorRect)
};

}  // namespace game::quests
