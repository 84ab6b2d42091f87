#include "game/hud/ByMouse.hpp"

#include "engine/app/Script.hpp"
#include "engine/app/Window.hpp"
#include "engine/input/Input.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/scene/Describe.hpp"

namespace game::hud {
namespace {

enum class Hand { Mouse, Touch };
NAMES(Hand, Mouse, Touch)

const engine::script::Command kBy("by Mouse|Touch",
                                  [](Hand hand) { engine::Input::SetByTouch(hand == Hand::Touch); });

}  // namespace

COMPONENT(ByMouse)

void ByMouse::OnFrame() {
  const bool isByMouse = !engine::Input::IsByTouch();
  if (_isAlone) SetHidden(!isByMouse || (_isForCaptured && !engine::Window::IsMouseCaptured()));
  if (std::exchange(_isByMouse, isByMouse) == isByMouse) return;
  if (_place) {
    auto& rect = *Owner().Find<engine::Rect>();
    const glm::vec2 before = rect.GetPosition();
    rect.SetPosition(*std::exchange(_place, before));
  }
  if (_scale != 1) SetScale(isByMouse ? _scale : 1);
  if (_isHidden) SetHidden(isByMouse);
}

void ByMouse::SetScale(float scale) {
  auto& rect = *Owner().Find<engine::Rect>();
  const glm::vec2 pivot = rect.GetPivot();
  rect.SetAnchors(pivot - pivot / scale, pivot + (1.f - pivot) / scale);
  Owner().SetLocalScale(glm::vec3(scale));
}

void ByMouse::SetHidden(bool hidden) {
  auto& group = Owner().FindOrAdd<engine::Group>();
  group.Alpha = hidden ? 0 : 1;
  group.TakesPointer = !hidden;
}

}  // namespace game::hud
