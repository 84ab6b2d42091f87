/*
 * Holds the pointer for looking around, and lets go of it while a popup is open or after Escape.
 * While it is held, each frame casts a ray from the middle of the main camera and hands the
 * IUsable it meets, or null, to Show, which fades ring and caption.
 */
#include "tests/play/Crosshair.hpp"

#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/input/Input.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace first_scene {

using namespace engine;

COMPONENT(Crosshair)

void Crosshair::Inject(PopupOpen& popup) {
  popup.Leave(this, &Crosshair::OnPopup);
  popup.Listen(this, &Crosshair::OnPopup);
}

void Crosshair::OnEnabled() { Window::SetPointerHeld(true); }

void Crosshair::OnStarted() {
  Tween(*Help).Value(1, 0, 1.5, [this](float alpha) { Help->Color.a = alpha; }).After(9);
}

void Crosshair::OnPopup(bool open) {
  _popup = open;
  Window::SetPointerHeld(!open);
}

void Crosshair::OnFrame() {
  if (!_popup && Input::WentDown("Escape")) Window::SetPointerHeld(!Window::IsPointerHeld());
  if (!_popup && !Window::IsPointerHeld() && Input::Pointer().wentDown && !Pointer::IsOverControl())
    Window::SetPointerHeld(true);

  const Camera* const eyes = Camera::Main();
  if (!eyes || !Window::IsPointerHeld()) return Show(nullptr);
  const auto hit = physics::Cast(eyes->CenterRay(), kReach, {"Default", "Foundation", "Item"});
  Show(hit ? hit->HitObject().FindAbove<IUsable>() : nullptr);
}

void Crosshair::Show(const IUsable* usable) {
  const float goal = usable ? 1 : 0;
  // Goes a share of what is left, about 0.23 of it in a frame of 1/60 second. The cap at 1 keeps a
  // long frame from overshooting.
  _chosen += (goal - _chosen) * std::min(1.f, 14 * clock::Frame());
  if (usable) Caption->SetText(usable->Caption());
  Caption->Color.a = Ring->Color.a = _chosen;
  Ring->Owner().SetLocalScale(glm::vec3(1.6f - 0.6f * _chosen));
  Dot->Color.a = Window::IsPointerHeld() ? 0.85f : 0;
}

}  // namespace first_scene
