#include "game/ui/Window.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::ui {
namespace {

/// Shows or hides a window and runs the action. Logs an error with the window's name, and throws the error
/// on to the caller.
void SetActiveThen(engine::Object& object, bool active, const Action& action) {
  try {
    object.SetActive(active);
    Do(action);
  } catch (const std::exception& error) {
    engine::LogError(object.Name() + ": " + error.what());
    throw;
  }
}

}  // namespace

COMPONENT(BackForClose)

void BackForClose::OnPointerDown(engine::PointerEvent&) {
  if (!engine::World::Find<ITooltip>()) Press();
}

void WindowLogic::Show() {
  if (IWindowPrefab* const view = View()) view->Show([this] { Listen(); });
}
void WindowLogic::Animate() {
  if (IWindowPrefab* const view = View()) view->Animate();
}
void WindowLogic::Hide(Action onComplete) {
  Unlisten();
  if (IWindowPrefab* const view = View()) view->Hide(std::move(onComplete));
}
void WindowLogic::HideWithAnimation(Action onComplete) {
  IWindowPrefab* const view = View();
  view ? view->HideWithAnimation(std::move(onComplete)) : Do(onComplete);
}
void WindowLogic::Unlisten() {
  if (IWindowPrefab* const view = View()) view->Unlisten();
}
void WindowLogic::Close() { _windows.Close(*this); }

void AbstractView::Unlisten() {
  for (const Action& letGo : std::exchange(_listenedTo, {})) letGo();
}

void AbstractView::ListenTo(const engine::Ref<engine::Slider>& slider,
                            const std::function<void(float)>& onChange) {
  slider->Changed.Add(onChange);
  _listenedTo.push_back([slider] {
    if (slider) slider->Changed.RemoveAll();
  });
}

void AbstractWindowPrefab::Show(Action listen) {
  TakePresses(true);
  SetActiveThen(Owner(), true, listen);
}

void AbstractWindowPrefab::Animate() {
  CreateCanvasGroup();
  CreateAnimator();
  _animatorPop->SetTrigger("Show");
  _waitCloseActivate = engine::clock::Game() + WAIT_CLOSE_ACTIVATE_TIME;
}

void AbstractWindowPrefab::Hide(Action onComplete) { SetActiveThen(Owner(), false, onComplete); }

void AbstractWindowPrefab::HideWithAnimation(Action onComplete) {
  if (!_animatorPop) return Do(onComplete);
  _animatorPop->SetTrigger("Hide");
  TakePresses(false);
  _isEndAnimationNow = true;
  _onEndHideAnimation = std::move(onComplete);
}

void AbstractWindowPrefab::EndAnimation() {
  if (std::exchange(_isEndAnimationNow, false)) Do(std::exchange(_onEndHideAnimation, nullptr));
}

void AbstractWindowPrefab::ListenToClose(const Action& onClose) {
  constexpr auto kAll = engine::Search::InactiveToo;
  for (UISimpleButton* button : Owner().FindAllBelow<UISimpleButton>(kAll))
    if (button->Owner().Name() == "Close") ListenTo(engine::Ref(button), onClose);
  if (auto* const back = Owner().FindBelow<BackForClose>(kAll))
    ListenTo(engine::Ref(back), [this, onClose] {
      if (!IsFresh()) Do(onClose);
    });
}

void AbstractWindowPrefab::OnLateFrame() {
  if (engine::clock::Game() >= _waitCloseActivate) _waitCloseActivate = 0;
}

void AbstractWindowPrefab::CreateCanvasGroup() {
  if (_canvasGroup) return;
  for (engine::Object* child : Owner().Children()) {
    if (child->Name() != "Main") continue;
    _canvasGroup = child->FindOrAdd<engine::Group>();
    _canvasGroup->Alpha = 0;
  }
}

void AbstractWindowPrefab::CreateAnimator() {
  if (!_animatorPop) _animatorPop = Owner().Find<engine::Animator>();
  if (_animatorPop) return;
  _animatorPop = Owner().Add<engine::Animator>();
  _animatorPop->SetController("Popup");
}

void AbstractWindowPrefab::TakePresses(bool take) {
  if (!take || Owner().Find<engine::Group>()) Owner().FindOrAdd<engine::Group>().TakesPointer = take;
}

void AbstractPanel::Attach(engine::Object* parent) {
  Owner().SetParent(parent);
  Owner().SetActive(true);
}
void AbstractPanel::Attach() { Owner().SetActive(true); }
void AbstractPanel::Detach() { Owner().SetActive(false); }

void AbstractPanelWindowPrefab::Show(Action listen) {
  Owner().SetActive(true);
  Do(listen);
}
void AbstractPanelWindowPrefab::Hide(Action onComplete) {
  Owner().SetActive(false);
  Do(onComplete);
}

}  // namespace game::ui
