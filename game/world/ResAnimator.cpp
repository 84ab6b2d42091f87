#include "game/world/ResAnimator.hpp"

#include "engine/base/Random.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/scene/Describe.hpp"

namespace game::world {
namespace {

void SetActive(const std::vector<engine::Ref<engine::Object>>& things, bool active) {
  for (const auto& thing : things) thing->SetActive(active);
}

}  // namespace

COMPONENT(ResAnimator)
COMPONENT(ResChangerView)
COMPONENT(Spark)

void ResAnimator::OnCreated() {
  Owner().SetLocalScale(Owner().LocalScale() * engine::Chance().Float(_size.x, _size.y));
  _upright = Part().LocalRotation();
}

void ResAnimator::Shake() {
  const glm::vec3 angles = Owner().LocalAngles();
  const auto lean = [&](float degrees) {
    return engine::Tween(Owner())
        .TurnLocal(angles + glm::vec3(0, 0, degrees), 0.15)
        .Ease(engine::Easing::Flash);
  };
  engine::Sequence(*this).Wait(0.05).Add(lean(1)).Add(lean(-1)).Add(lean(0)).Run();
}

void ResAnimator::Show() {
  if (std::exchange(_isFalling, true)) return;
  _place = Part().LocalPosition();
  EnableTrigger(false);
  SetActive(_forDisableWhenRotate, false);
  SetActive(_forEnableWhenRotate, true);
  if (auto* const voice = Owner().Find<engine::AudioSource>()) voice->PlayOnce(_sound);
  if (_angle != 0 || _endAngle != glm::vec3(0)) Fall();
}

engine::RunningTween ResAnimator::Tip(engine::Object& part) const {
  constexpr double kFall = 2;  // seconds
  if (_angle == 0) return engine::Tween(part).TurnLocal(_endAngle, kFall);
  const engine::Camera* const camera = engine::Camera::Main();
  const glm::vec3 eyes = camera ? camera->Owner().Position() : part.Position() - part.Forward();
  const glm::vec3 away = part.Position() - eyes;
  const glm::vec3 axis = glm::normalize(glm::vec3(away.z, 0, -away.x) + glm::vec3(1e-4f, 0, 0));
  const glm::quat upright = part.Rotation();
  return engine::Tween(part).Value(0, _angle, kFall, [&part, upright, axis](float angle) {
    part.SetRotation(glm::angleAxis(glm::radians(angle), axis) * upright);
  });
}

void ResAnimator::Fall() {
  constexpr double kLie = 1;  // seconds
  engine::Object& part = Part();
  part.SetActive(true);
  engine::Sequence(*this)
      .Add(Tip(part).Ease(engine::Easing::Flash))
      .Call([this, &part] {
        constexpr float kSlope = 0.5f;  // metres by which the ground may lie lower where the part fell
        const float height = engine::BoundsOf(part).Max().y - Owner().Position().y + kSlope;
        engine::Tween(part)
            .Move(part.Position() - glm::vec3(0, height, 0), kLie)
            .Ease(engine::Easing::InQuad);
      })
      .Wait(kLie)
      .Call([&part] { part.SetActive(false); })
      .Run();
}

void ResAnimator::Enable() {
  engine::StopTweens(*this);
  engine::StopTweens(Part());
  if (std::exchange(_isFalling, false)) Part().SetLocalPosition(_place);
  Owner().SetActive(true);
  Part().SetActive(true);
  Part().SetLocalRotation(_upright);
  SetActive(_forDisableWhenRotate, true);
  SetActive(_forEnableWhenRotate, false);
  EnableTrigger(true);
}

void ResAnimator::EnableTrigger(bool enable) {
  for (const auto& component : Owner().Components())
    if (dynamic_cast<engine::BoxCollider*>(component.get())) component->SetEnabled(enable);
}

void ResChangerView::Act() {
  SetActive(_disableElements, false);
  if (_disableCollider) _disableCollider->SetEnabled(false);
  Owner().SetLayer(0);  // taps pass the thing from now on
}

void Spark::Show(const glm::vec3& position, std::function<void()> onEnd) {
  Owner().SetPosition(position);
  auto* const particles = Owner().FindBelow<engine::Particles>();
  if (particles) particles->Play();
  if (auto* const voice = Owner().Find<engine::AudioSource>()) voice->Play();
  if (onEnd) engine::Later(*this, particles ? 2 * particles->Duration() : 0, std::move(onEnd));
}

}  // namespace game::world
