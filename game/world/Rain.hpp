#pragma once

#include "engine/graphics/Effects.hpp"
#include "engine/scene/Object.hpp"

namespace game::world {

/// Rain that falls straight down, however its parent turns.
class Rain : public engine::Component {
 public:
  /// From 0 to 1.
  void SetIntensivity(float intensivity);

 private:
  static constexpr float MAX_INNER = 5000, MAX_OUTER = 7500;  // drops a second

  void OnCreated() override { _rotation = Owner().Rotation(); }
  void OnLateFrame() override { Owner().SetRotation(_rotation); }

  engine::Ref<engine::Particles> _inner, _outer;
  glm::quat _rotation{1, 0, 0, 0};
  FIELDS(Rain, _inner, _outer)
};

}  // namespace game::world
