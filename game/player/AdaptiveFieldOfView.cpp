// A camera that sees as far to both sides on a wide screen as on a 4:3 screen, where its view is 80 degrees
// high. On very wide screens the view stays 55 degrees high.
#include <algorithm>
#include <cmath>

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Object.hpp"

namespace game::player {

class AdaptiveFieldOfView : public engine::Component {
  void OnCreated() override { OnFrame(); }
  void OnFrame() override {
    auto* const camera = Owner().Find<engine::Camera>();
    const glm::vec2 pixels = camera->Pixels();
    const float aside = std::tan(glm::radians(80.f / 2)) * 4 / 3;
    const float high = 2 * glm::degrees(std::atan(aside * pixels.y / pixels.x));
    camera->FieldOfView = std::clamp(high, 55.f, 80.f);
  }
};
COMPONENT(AdaptiveFieldOfView)

}  // namespace game::player
