// What all shaders of one picture share: where it is seen from, the light, the air. Light is linear: colours
// that people chose are squared on their way in, and `Finish` takes the root.
#pragma once

#include "engine/graphics/Camera.hpp"

namespace engine {

struct Surroundings {
  static constexpr int kLamps = 8;
  static constexpr float kRoof = 6;  // metres over the ground that the map of roofs tells apart

  // In the order of the shaders' block.
  glm::mat4 toClip, fromEye;  // of a place in the world, and of the way there from the eye
  glm::mat4 toShadow;
  glm::vec4 eye;                 // w is game time in seconds
  glm::vec4 right, up, ahead;    // of the camera, as long as half the picture seen 1 m away
  glm::vec4 keyWay, keyLight;    // towards the strongest of sun and moon; it throws the shadows
  glm::vec4 fillWay, fillLight;  // the other one
  glm::vec4 sunWay, sunGlow;     // towards it; with w = 0 its disc isn't drawn
  glm::vec4 moonWay, moonGlow;
  glm::vec4 skyLight, sideLight, groundLight;
  glm::vec4 fogColor, fog;       // where it begins, 1 / its length, how much there is
  glm::vec4 skyTop, skyHorizon;  // w: stars, clouds
  glm::vec4 sea;                 // its colour in the deep; w is its level
  glm::vec4 above;               // the map of roofs: its middle, 1 / its width, the height of its ground
  glm::vec4 closer;  // the part of the map of shadows that has a finer one: its middle, and how much finer
  glm::vec4 lampPlaces[kLamps];  // w is their range
  glm::vec4 lampLights[kLamps];  // w is the height of the floor below
  glm::ivec4 lamps;

  // For the renderer alone. Shaders don't have the following.
  bool hasShadows, isUnderWater;
  const class Water* water;  // the nearest to the camera's height, as films have their own
  glm::vec4 shallow, deep;   // its colours

  static Surroundings Of(const Camera& camera, const glm::mat4& projection);
  /// Whether the finer map has all shadows that fall on the box.
  bool IsOnFinerMap(const Box& box) const;

 private:
  void FindSunAndMoon();
  void FindLamps();
  void FindWater();
  void FillAir(const struct Environment& air);
  void FillWater();
};

/// The shaders' side of `Surroundings`. `Air(way)` is the colour that one sees where nothing stands,
/// `Fog(place)` how much of it lies before a place, and `Sunlit` how much of the key light arrives there.
extern const char* const kSurroundings;

}  // namespace engine
