#include "game/ui/WindowBases.hpp"

#include "engine/base/Text.hpp"
#include "engine/scene/World.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::ui {

void SlidingWindowPrefab::Show(Action listen) {
  SetCurrentCanvas();
  AbstractWindowPrefab::Show(std::move(listen));
}

void SlidingWindowPrefab::SetCurrentCanvas() {
  using engine::World;
  const auto* const controls = World::Find<UIHudController>();
  const auto* const windows = World::Find<UIHudInterface>();
  // A popup whose window has closed beneath it stays there, and the next one lies over it.
  const bool isLeft = windows && windows->Owner().FindBelow<SlidingWindowPrefab>();
  const bool isOverPlay = controls && World::Find<IPlayScreen>() && !isLeft;
  const engine::Component* const canvas =
      isOverPlay ? static_cast<const engine::Component*>(controls) : windows;
  if (canvas) Owner().SetParent(&canvas->Owner());
  CorrectPlaces();
  Owner().MoveToLast();
}

void SlidingWindowPrefab::CorrectPlaces() {
  Owner().FindOrAdd<engine::Rect>().SetOffsets({-100, -50}, {100, 50});
}

void AnimationWindowPrefab::Show(Action listen) {
  AbstractWindowPrefab::Show([&] {
    if (_windowAnimator) _windowAnimator->SetTrigger("Show");
    Do(listen);
  });
}

void AnimationWindowPrefab::Hide(Action onComplete) {
  _onComplete = std::move(onComplete);
  if (!_windowAnimator || !Owner().IsActive()) return OnEndHide();
  _windowAnimator->SetTrigger("Hide");
  Run(WaitForEnd(GetTime("Hide")));
}

engine::Routine AnimationWindowPrefab::WaitForEnd(double seconds) {
  co_await engine::Seconds{seconds};
  OnEndHide();
}

void AnimationWindowPrefab::OnEndHide() {
  // Also deactivates the view, since an invisible one would still take presses.
  AbstractWindowPrefab::Hide(std::exchange(_onComplete, nullptr));
}

double AnimationWindowPrefab::GetTime(const std::string& animation) const {
  for (const engine::ClipInfo& clip : _windowAnimator->Clips())
    if (engine::Contains(engine::Lower(clip.Name), engine::Lower(animation))) return clip.Length;
  return 1;
}

}  // namespace game::ui
