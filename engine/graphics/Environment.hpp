// Light, air, sky and ocean of the scene.
#pragma once

#include "engine/graphics/Material.hpp"
#include "engine/scene/Component.hpp"

namespace engine {

/// Air, sky and ambient light of the whole scene. The game changes them with the time of day and the weather.
struct Environment {
  bool Fog = true;
  Color FogColor{0.75f, 0.85f, 0.9f};
  float FogStart = 40, FogEnd = 300;
  Color AmbientSky{0.55f, 0.62f, 0.7f}, AmbientSide{0.45f, 0.45f, 0.45f}, AmbientGround{0.3f, 0.28f, 0.25f};
  bool Sky = true;
  Color SkyTop{0.3f, 0.55f, 0.85f}, SkyHorizon{0.8f, 0.88f, 0.92f};
  float Stars = 0, Clouds = 0.4f, Glint = 1;  // 0 to 1; Glint is the reflection of sun and moon on the water

  FIELDS(Environment, Fog, FogColor, FogStart, FogEnd, AmbientSky, AmbientSide, AmbientGround, Sky, SkyTop,
         SkyHorizon, Stars, Clouds, Glint)
};
Environment& TheEnvironment();

/// Sun and moon shine along their object's forward, and stand in the sky in the opposite direction. A lamp
/// shines all around within Range.
class Light : public Component {
 public:
  enum class Form { Sun, Lamp, Moon };

  Form Kind = Form::Sun;
  engine::Color Color{1, 0.95f, 0.85f};
  float Intensity = 1, Range = 10;
  float Floor = 100;  // metres below a lamp; nothing deeper is lit, such as the grass around a house
  bool Shadows = true;

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  FIELDS(Light, Kind, Color, Intensity, Range, Floor, Shadows)
};
NAMES(Light::Form, Sun, Lamp, Moon)

/// The sea: a wide surface with waves at the object's height, drawn around the camera.
class Water : public Component {
 public:
  /// The height of the water's surface at `point` now.
  float HeightAt(const glm::vec3& point) const;

  Color Shallow{0.25f, 0.7f, 0.72f, 0.85f}, Deep{0.05f, 0.25f, 0.4f, 0.95f}, Foam{1, 1, 1, 0.9f};
  float Waves = 0.15f, Length = 9, Speed = 1;  // Waves: height in metres; Length: metres between crests

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  FIELDS(Water, Shallow, Deep, Foam, Waves, Length, Speed)
};

}  // namespace engine
