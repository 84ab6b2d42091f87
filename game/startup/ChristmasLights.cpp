#include "game/startup/ChristmasLights.hpp"

#include "engine/scene/Describe.hpp"

namespace game::startup {

engine::Routine ChristmasLights::Animate() {
  // Copies the material, because other strings of lights run at their own pace.
  auto* const model = Owner().FindBelow<engine::Model>();
  const auto material = std::make_shared<engine::Material>(*model->GetMaterials().front());
  model->SetMaterials({material});
  while (true) {
    co_await engine::Seconds{_timePeriod};
    material->Offsets["_MainTex"].y += _distance;
  }
}

COMPONENT(ChristmasLights)

}  // namespace game::startup
