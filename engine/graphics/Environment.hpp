// Light, air and sky of the scene, and the ocean.
#pragma once

#include "engine/graphics/Material.hpp"
#include "engine/scene/Component.hpp"

namespace engine {

/// One for the whole scene, set by the game as day, night and weather change.
struct Environment {
  bool Fog = true;
  Color FogColor{0.75f, 0.85f, 0.9f};
  float FogStart = 40, FogEnd = 300;
  Color AmbientSky{0.55f, 0.62f, 0.7f}, AmbientSide{0.45f, 0.45f, 0.45f}, AmbientGround{0.3f, 0.28f, 0.25f};
  bool Sky = true;
  Color SkyTop{0.3f, 0.55f, 0.85f}, SkyHorizon{0.8f, 0.88f, 0.92f};
  float Stars = 0, Clouds = 0.4f, Glint = 1;  // 0 to 1; Glint is that of sun and moon on the water

  FIELDS(Environment, Fog, FogColor, FogStart, FogEnd, AmbientSky, AmbientSide, AmbientGround, Sky, SkyTop,
         SkyHorizon, Stars, Clouds, Glint)
};
Environment& TheEnvironment();

/// Sun and moon shine along their object's forward and stand in the sky behind it; a lamp shines all around
/// within Range.
class Light : public Component {
 public:
  enum class Form { Sun, Lamp, Moon };

  Form Kind = Form::Sun;
  engine::Color Color{1, 0.95f, 0.85f};
  float Intensity = 1, Range = 10;
  float Floor = 100;  // metres below a lamp; it lights nothing deeper, such as the grass around a house
  bool Shadows = true;

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  FIELDS(Light, Kind, Color, Intensity, Range, Floor, Shadows)
};
NAMES(Light::Form, Sun, Lamp, Moon)

/// A wide moving surface at its object's height; it follows the main camera.
class Water : public Component {
 public:
  /// How high the water stands there now.
  float HeightAt(const glm::vec3& point) const;

  Color Shallow{0.25f, 0.7f, 0.72f, 0.85f}, Deep{0.05f, 0.25f, 0.4f, 0.95f}, Foam{1, 1, 1, 0.9f};
  float Waves = 0.15f, Length = 9, Speed = 1;  // height in metres, metres from crest to crest

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  FIELDS(Water, Shallow, Deep, Foam, Waves, Length, Speed)
};

}  // namespace engine
