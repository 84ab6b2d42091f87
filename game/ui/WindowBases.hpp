// The views that most windows derive from: popups that place themselves above everything else, and windows
// that come and go by an animator of their own.
#pragma once

#include "engine/scene/Animator.hpp"
#include "game/ui/Window.hpp"

namespace game::ui {

/// The play screen. While a scene has a play screen, popups are placed on the canvas of the controls, else on
/// the canvas of the windows. There they also lie over a popup whose window has closed.
struct IPlayScreen {
  virtual ~IPlayScreen() = default;
};

class SlidingWindowPrefab : public AbstractWindowPrefab {
 public:
  void Show(Action listen) override;

 protected:
  void SetCurrentCanvas();
  /// Makes the view reach beyond the edges of the screen.
  virtual void CorrectPlaces();
};

class AnimationWindowPrefab : public AbstractWindowPrefab {
 public:
  void Show(Action listen) override;
  /// `onComplete` runs once the clip that hides the window has played.
  void Hide(Action onComplete) override;
  void OnEndHide();

 protected:
  /// The length in seconds of the first clip with `animation` in its name, in whatever case, or 1.
  double GetTime(const std::string& animation) const;

  engine::Ref<engine::Animator> _windowAnimator;
  FIELDS(AnimationWindowPrefab, _windowAnimator)
  OPERATIONS_AFTER(AbstractWindowPrefab, AnimationWindowPrefab, OnEndHide)

 private:
  engine::Routine WaitForEnd(double seconds);

  Action _onComplete;
};

}  // namespace game::ui
