// Slides the sea past a boat that stands still, so that it seems to travel.
#pragma once

#include "engine/scene/Object.hpp"

namespace game::world {

class WaterMove : public engine::Component {
 public:
  /// Towards there, in so many seconds. The sea lies where it was as soon as that is over.
  void Move(const glm::vec3& to, float time);
  void Stop();

 private:
  engine::Ref<engine::Object> _water;
  FIELDS(WaterMove, _water)
};

}  // namespace game::world
