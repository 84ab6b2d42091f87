// What most windows of the game stand on: popups that place themselves above everything else, and windows
// that come and go by an animator of their own.
#pragma once

#include "engine/scene/Animator.hpp"
#include "game/ui/Window.hpp"

namespace game::ui {

/// The screen of play. Popups over it stand among the controls, over any other screen among the windows.
struct IPlayScreen {
  virtual ~IPlayScreen() = default;
};

class SlidingWindowPrefab : public AbstractWindowPrefab {
 public:
  void Show(Action listen) override;

 protected:
  void SetCurrentCanvas();
  /// Reaches beyond the edges of the screen.
  virtual void CorrectPlaces();
};

class AnimationWindowPrefab : public AbstractWindowPrefab {
 public:
  void Show(Action listen) override;
  /// Done once the clip of the hiding has played.
  void Hide(Action onComplete) override;
  void OnEndHide();

 protected:
  /// The length of the first clip that has this in its name, in whatever case; 1 when none has.
  double GetTime(const std::string& animation) const;

  engine::Ref<engine::Animator> _windowAnimator;
  FIELDS(AnimationWindowPrefab, _windowAnimator)
  OPERATIONS_AFTER(AbstractWindowPrefab, AnimationWindowPrefab, OnEndHide)

 private:
  engine::Routine WaitForEnd(double seconds);

  Action _onComplete;
};

}  // namespace game::ui
