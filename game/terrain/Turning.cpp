#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"

namespace game::terrain {

/// Turns or swings an object all the time, such as a wheel, a lamp or a pump.
class Turning : public engine::Component {
  void OnCreated() override { _start = Owner().LocalRotation(); }
  void OnFrame() override {
    const auto time = static_cast<float>(std::fmod(engine::clock::Game(), 36000.));
    const float swing = std::sin(time * 6.2832f / std::max(Seconds, 0.1f));
    Owner().SetLocalRotation(_start * engine::FromAngles(Around * time + Swing * swing));
  }

  glm::vec3 Around{0};  // degrees a second
  glm::vec3 Swing{0};   // degrees to either side
  float Seconds = 4;    // of a swing, there and back
  glm::quat _start{1, 0, 0, 0};
  FIELDS(Turning, Around, Swing, Seconds)
};
COMPONENT(Turning)

}  // namespace game::terrain
