#include "game/player/HitShow.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/Clock.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/Tween.hpp"

namespace game::player {

COMPONENT(DamageNumber)

void DamageNumber::Add(float damage) {
  _damage += damage;
  _text->Text = engine::NumberText(std::max(engine::Round(_damage), 1.0));
}

void DamageNumber::Begin(const glm::vec3& place, float height) {
  constexpr double kTime = 0.9;
  Owner().SetPosition(place);
  Owner().SetLocalScale(glm::vec3(0.4f));
  _text->Height = height;
  engine::Tween(Owner()).Scale(glm::vec3(1), 0.15).Ease(engine::Easing::OutBack);
  engine::Tween(Owner()).Move(place + glm::vec3(0, 1.4f * height, 0), kTime);
  engine::Tween(*this).Value(1, 0, 0.35, [this](float alpha) { _text->Color.a = alpha; }).After(kTime - 0.35);
  Owner().DestroyAfter(kTime);
}

void HitShow::Show(engine::Object& body, const glm::vec3& point, float damage) {
  constexpr double kTogether = 0.1;  // seconds: one blow, one number
  const double now = engine::clock::Game();
  const engine::Camera* const eyes = engine::Camera::Main();
  if (!eyes) return;
  if (_number && _body == body.Id() && now - _time < kTogether) return _number->Add(damage);

  const glm::vec3 way = eyes->Owner().Position() - point;
  const float distance = std::max(glm::length(way), 1.f);
  const glm::vec3 back = way / distance;
  constexpr glm::vec3 kUp(0, 1, 0);
  _fx.Spawn("Hit", point, glm::quat(kUp, glm::normalize(back + kUp)));
  constexpr float kHeight = 0.06f;  // for each metre: as large from everywhere
  _number = engine::Copy(*engine::FindTemplate("Common/DamageNumber")).Find<DamageNumber>();
  _number->Begin(point + 0.4f * back + kUp * kHeight * distance, kHeight * distance);
  _number->Add(damage);
  _body = body.Id();
  _time = now;
  Flash(body);
}

void HitShow::Flash(engine::Object& body) {
  constexpr double kFlash = 0.07;
  for (engine::Model* const model : body.FindAllBelow<engine::Model>()) {
    if (model->Override()) continue;
    model->SetOverride(engine::Color{3, 2.6f, 2.2f, 1});
    engine::Later(*model, kFlash, [model] { model->SetOverride(std::nullopt); });
  }
}

}  // namespace game::player
