// Slides the sea past a boat, so that the boat seems to travel far. No scene has this component yet.
#pragma once

#include "engine/scene/Object.hpp"

namespace game::world {

class WaterMove : public engine::Component {
 public:
  /// Slides the sea as if the boat travelled by `to` in `time` seconds. Then puts the sea back.
  void Move(const glm::vec3& to, float time);
  void Stop();

 private:
  engine::Ref<engine::Object> _water;
  FIELDS(WaterMove, _water)
};

}  // namespace game::world
