// Every window is a pair: its logic, a service made once a scene, and its view, a component on a template's
// copy. The navigation stack drives the logic, the logic drives its view.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/container/Bound.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Component.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/ui/Action.hpp"

namespace engine {
class Animator;
}

namespace game::ui {

class WindowsController;

/// Window logic as the stack sees it.
struct IWindowManager {
  virtual ~IWindowManager() = default;
  virtual void Listen() = 0;
  virtual void Unlisten() = 0;
  virtual void Show() = 0;
  virtual void Animate() = 0;
  virtual void Hide(Action onComplete) = 0;
  virtual void HideWithAnimation(Action onComplete) = 0;
};

/// A view as its window logic sees it.
struct IWindowPrefab {
  virtual ~IWindowPrefab() = default;
  virtual void Show(Action listen) = 0;
  virtual void Animate() = 0;
  virtual void Hide(Action onComplete) = 0;
  virtual void HideWithAnimation(Action onComplete) = 0;
  virtual void Unlisten() = 0;
};

/// Something that can be placed in a window or on the play screen.
struct IPanel {
  virtual ~IPanel() = default;
  virtual std::string Uid() const = 0;
  virtual void Attach(engine::Object* parent) = 0;
  virtual void Detach() = 0;
  virtual void Listen() = 0;
  virtual void Unlisten() = 0;
};

/// A window view that hosts panels.
struct IPanelContainer : IWindowPrefab {
  virtual void Attach(IPanel& panel) = 0;
  virtual void Detach(IPanel& panel) = 0;
};

/// Window logic that gets a value each time it is opened, just before it is shown.
template <class T>
struct IOpen {
  virtual ~IOpen() = default;
  virtual void Open(T value) = 0;
};

/// Opens over the top window, which stays visible but takes no presses. Popups animate in and out.
struct IPopUp {
  virtual ~IPopUp() = default;
};

/// World time, vitals and effects stand still while such a window can be seen. Windows that open unasked need
/// this, so that the player doesn't die behind them.
struct IPausesTime {
  virtual ~IPausesTime() = default;
};

/// Opening such a window first closes the windows on top, down to the nearest root window.
struct IRootWindow {
  virtual ~IRootWindow() = default;
};

/// What the logic of every window does with its view.
class WindowLogic : public IWindowManager {
 public:
  /// Shows the view, and then calls `Listen`.
  void Show() override;
  void Animate() override;
  void Hide(Action onComplete) override;
  void HideWithAnimation(Action onComplete) override;
  void Unlisten() override;

 protected:
  virtual IWindowPrefab* View() const = 0;  // null once its scene has ended
  /// As `WindowsController::Close` does.
  void Close();
  Action OnBack() {
    return [this] { Close(); };
  }

 private:
  WindowsController& _windows = engine::Bound();
};

/// Window logic derives from this and names its view.
template <class T>
class AbstractWindowManager : public WindowLogic {
 protected:
  engine::Ref<T> _view = engine::Bound();

 private:
  IWindowPrefab* View() const final { return _view; }
};

/// The base of what the player sees of a window or a panel.
class AbstractView : public engine::Component {
 public:
  /// Stops listening to all controls.
  virtual void Unlisten();

 protected:
  /// Calls `button->Listen(what...)`, and takes that back at the next `Unlisten`.
  template <class Button, class... What>
  requires requires(Button& button) { button.Unlisten(); }
  void ListenTo(const engine::Ref<Button>& button, What&&... what) {
    button->Listen(std::forward<What>(what)...);
    _listenedTo.push_back([button] {
      if (button) button->Unlisten();
    });
  }
  void ListenTo(const engine::Ref<engine::Slider>& slider, const std::function<void(float)>& onChange);

 private:
  std::vector<Action> _listenedTo;  // stops listening to each control
};

/// A view over the windows that hides at a press beside it. That press doesn't close a popup.
struct ITooltip {
  virtual ~ITooltip() = default;
};

/// A popup's full-screen backdrop: a press on it closes the popup.
class BackForClose : public engine::Component {
 public:
  void Listen(Action close) { _close = std::move(close); }
  void Unlisten() { _close = nullptr; }
  bool HasListener() const { return static_cast<bool>(_close); }
  void Press() const { Do(_close); }

 private:
  void OnPointerDown(engine::PointerEvent&) override;

  Action _close;
};

/// The base of window views. The content of a popup hangs under a direct child named "Main", which fades in.
class AbstractWindowPrefab : public AbstractView, public IWindowPrefab {
 public:
  /// Seconds in which a fresh popup ignores its backdrop.
  static constexpr double WAIT_CLOSE_ACTIVATE_TIME = 0.3;

  void Show(Action listen) override;
  void Animate() override;
  void Hide(Action onComplete) override;
  /// Plays the hiding animation, during which the view takes no presses, and then runs `onComplete`. A view
  /// that was never animated runs `onComplete` at once.
  void HideWithAnimation(Action onComplete) override;

  void Unlisten() override { AbstractView::Unlisten(); }
  void EndAnimation();  // called by the clip that hides the view

 protected:
  /// `onClose` runs at a press on the button called "Close", or beside the window.
  void ListenToClose(const Action& onClose);
  /// True just after a popup has opened, when a press may be meant for what was there before.
  bool IsFresh() const { return _waitCloseActivate != 0; }
  void OnLateFrame() override;

 private:
  void CreateCanvasGroup();
  void CreateAnimator();
  void TakePresses(bool take);

  engine::Ref<engine::Animator> _animatorPop;
  engine::Ref<engine::Group> _canvasGroup;
  bool _isEndAnimationNow = false;
  Action _onEndHideAnimation;
  double _waitCloseActivate = 0;

  OPERATIONS(AbstractWindowPrefab, EndAnimation)
};

/// The base of panel views.
class AbstractPanel : public AbstractView {
 public:
  virtual void Attach(engine::Object* parent);  // keeps the position that its template has
  virtual void Attach();
  virtual void Detach();
};

/// Panel logic derives from this and names its view, and the family of panels that it belongs to.
template <class T, class Family = IPanel>
class AbstractPanelManager : public Family {
 public:
  void Attach(engine::Object* parent) override { _view->Attach(parent); }
  void Detach() override { _view->Detach(); }
  void Listen() override {}
  void Unlisten() override {
    if (_view) _view->Unlisten();
  }

 protected:
  engine::Ref<T> _view = engine::Bound();
};

/// A window view made of panels. It shows and hides without an animation.
class AbstractPanelWindowPrefab : public AbstractView, public IPanelContainer {
 public:
  void Show(Action listen) override;
  void Hide(Action onComplete) override;
  void Animate() final {}
  void HideWithAnimation(Action onComplete) final { Hide(std::move(onComplete)); }
  void Unlisten() override { AbstractView::Unlisten(); }
};

}  // namespace game::ui
