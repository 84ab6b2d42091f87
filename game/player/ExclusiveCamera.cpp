// A camera that is alone on the screen while it runs: the others are off meanwhile. It sees neither the
// player's arms, which have no body, nor the marks on things.
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"

namespace game::player {

class ExclusiveCamera : public engine::Component {
  void OnCreated() override {
    Owner().Find<engine::Camera>()->Layers.bits &= ~engine::LayerMask{"Arms", "UI"}.bits;
  }
  void OnEnabled() override {
    for (engine::Camera* const camera : engine::Camera::Running())
      if (!camera->Target() && &camera->Owner() != &Owner()) _others.emplace_back(camera);
    StopOthers(true);
  }
  void OnDisabled() override {
    StopOthers(false);
    _others.clear();
  }
  void StopOthers(bool stop) {
    for (const auto& camera : _others)
      if (camera) camera->SetEnabled(!stop);
  }

  std::vector<engine::Ref<engine::Camera>> _others;
  FIELDS(ExclusiveCamera)
};
COMPONENT(ExclusiveCamera)

}  // namespace game::player
