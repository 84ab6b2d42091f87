#include "game/player/HitEffects.hpp"

#include <glm/geometric.hpp>

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/scene/Tween.hpp"

namespace game::player {
namespace {

void Flash(engine::Object& body) {
  constexpr double kFlash = 0.07;
  for (engine::Model* const model : body.FindAllBelow<engine::Model>()) {
    if (model->Override()) continue;
    model->SetOverride(engine::Color{1.8f, 1.7f, 1.6f, 1});
    engine::Later(*model, kFlash, [model] { model->SetOverride(std::nullopt); });
  }
}

}  // namespace

void HitEffects::Show(engine::Object& body, const glm::vec3& point) {
  Burst("Hit", point);
  Flash(body);
}

void HitEffects::Burst(const std::string& effect, const glm::vec3& point) {
  const engine::Camera* const eyes = engine::Camera::Main();
  if (!eyes) return;
  constexpr glm::vec3 kUp(0, 1, 0);
  const glm::vec3 back = glm::normalize(eyes->Owner().Position() - point);
  _fx.Spawn(effect, point, glm::quat(kUp, glm::normalize(0.5f * back + kUp)));
}

}  // namespace game::player
