// What makes the sea alive: the day over it and the things that drift on it.
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/scene/Describe.hpp"

namespace first_scene {

using namespace engine;

/// Takes the sun over the sky, and its light with it. Gradients run from sunrise to sunset.
class Daylight : public Component {
  void OnEnabled() override { OnFrame(); }
  void OnFrame() override {
    const auto part = static_cast<float>(std::fmod(Begin + clock::Game() / Seconds, 1.0));
    Owner().SetAngles({8 + 54 * std::sin(part * 3.14159f), -100 + 200 * part, 0});
    Sun->Color = SunColor.At(part);
    Environment& air = TheEnvironment();
    const bool dives = IsUnderWater();
    air.SkyTop = dives ? Depths : SkyTop.At(part);
    air.SkyHorizon = air.FogColor = dives ? Depths : SkyHorizon.At(part);
    air.FogStart = dives ? 0 : 40;
    air.FogEnd = dives ? 12 : 300;
  }
  bool IsUnderWater() const {
    const Camera* const eyes = Camera::Main();
    if (!eyes || !Sea) return false;
    const glm::vec3 place = eyes->Owner().Position();
    return place.y < Sea->HeightAt(place);
  }

  Ref<Light> Sun;
  Ref<Water> Sea;
  Color Depths{0.12f, 0.42f, 0.52f};
  double Seconds = 600;  // from sunrise to sunset
  double Begin = 0.2;
  Gradient SunColor, SkyTop, SkyHorizon;

  FIELDS(Daylight, Sun, Sea, Depths, Seconds, Begin, SunColor, SkyTop, SkyHorizon)
};
COMPONENT(Daylight)

/// Rises and falls with the waves, and nods.
class Drifting : public Component {
  void OnFrame() override {
    const glm::vec3 place = Owner().Position();
    const float reach = 0.4f;
    const float height = Sea->HeightAt(place);
    const float ahead = Sea->HeightAt(place + glm::vec3(0, 0, reach)) - height;
    const float aside = Sea->HeightAt(place + glm::vec3(reach, 0, 0)) - height;
    Owner().SetPosition({place.x, height + Draught, place.z});
    Owner().SetAngles(glm::degrees(glm::vec3(-std::atan(ahead / reach), 0, std::atan(aside / reach))) *
                      Nodding);
  }

  Ref<Water> Sea;
  float Draught = 0, Nodding = 1;

  FIELDS(Drifting, Sea, Draught, Nodding)
};
COMPONENT(Drifting)

}  // namespace first_scene
