// What all shaders share while one camera draws: where it is, the light, the air. Light is linear: authored
// colours are squared on their way in, and `Finish` takes the root.
#pragma once

#include "engine/graphics/Camera.hpp"

namespace engine {

struct ViewUniforms {
  static constexpr int kLamps = 8;
  static constexpr float kRoof = 6;  // metres above its ground that the map of roofs covers

  // In the order of the shaders' block.
  glm::mat4 toClip, fromEye;  // for positions in the world, and for offsets from the eye
  glm::mat4 toShadow;
  glm::vec4 eye;                 // w is game time in seconds
  glm::vec4 right, up, ahead;    // of the camera; right and up are half the width and height seen 1 m away
  glm::vec4 keyWay, keyLight;    // direction to the stronger of sun and moon, which casts the shadows
  glm::vec4 fillWay, fillLight;  // the same for the weaker of the two
  glm::vec4 sunWay, sunGlow;     // direction to the sun; with w = 0 its disc isn't drawn
  glm::vec4 moonWay, moonGlow;
  glm::vec4 skyLight, sideLight, groundLight;
  glm::vec4 fogColor, fog;       // fog: where it begins, 1 / its length, how much there is
  glm::vec4 skyTop, skyHorizon;  // w: how many stars, how many clouds
  glm::vec4 sea;                 // colour of deep water; w is the water level
  glm::vec4 above;               // the map of roofs: its middle, 1 / its width, the height of its ground
  glm::vec4 closer;  // the part of the shadow map that has a finer one: its middle, and how much finer
  glm::vec4 lampPlaces[kLamps];  // w is the lamp's range
  glm::vec4 lampLights[kLamps];  // w is the height of the floor below
  glm::ivec4 lamps;

  // Only for the renderer. The shaders' block ends before these.
  bool hasShadows, isUnderWater;
  const class Water* water;  // the water nearest to the camera's height, as films have their own
  glm::vec4 shallow, deep;   // colours of `water`

  static ViewUniforms Of(const Camera& camera, const glm::mat4& projection);
  /// Whether the finer shadow map has all shadows that fall on the box.
  bool IsOnFinerMap(const Box& box) const;

 private:
  void FindSunAndMoon();
  void FindLamps();
  void FindWater();
  void FillAir(const struct Environment& air);
  void FillWater();
};

/// `ViewUniforms` for shaders, as the beginning of their text. `Air(way)` is the colour in a direction where
/// nothing stands, `Fog(place)` how much of it covers something at a place, and `Sunlit` how much of the
/// light of sun or moon arrives there.
extern const char* const kViewUniforms;

}  // namespace engine
