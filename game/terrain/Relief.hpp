// How high an island's ground is, told in a few numbers. Metres from its middle, x and z; the sea is at 0.
#pragma once

#include <vector>

#include "engine/base/Color.hpp"

namespace game::terrain {

/// Pulls the ground to its own height: a hill, a pond, a ditch.
struct Hill {
  glm::vec2 At{0};
  float Radius = 1, Flat = 0, Height = 0;  // Flat is the part of the radius that is level
  FIELDS(Hill, At, Radius, Flat, Height)
};

/// A trodden way. It climbs evenly from each point of its path to the next.
struct Way {
  std::vector<glm::vec2> Path;
  float Width = 1.5f;
  FIELDS(Way, Path, Width)

  struct Spot {
    float distance;      // to the nearest spot of the way's middle line
    glm::vec2 from, to;  // the path's points before and after that spot
    float part;          // where the spot lies between them, 0 to 1
  };
  Spot Near(const glm::vec2& point) const;
  float DistanceTo(const glm::vec2& point) const { return Near(point).distance; }
};

/// Level ground below a building, which slopes into the land around it.
struct Floor {
  glm::vec2 at{0}, half{0};
  float turn = 0, rim = 0, height = 0;

  glm::vec2 Inside(const glm::vec2& point) const;  // `point` as seen from the floor's middle, along its sides
  float DistanceTo(const glm::vec2& point) const;  // 0 on the floor itself
};

struct Relief {
  std::vector<float> Shore;      // metres from the middle to the water all around, from x toward z
  std::vector<glm::vec2> Rings;  // part of the way to the water, and the height there
  std::vector<Hill> Hills;
  std::vector<Way> Ways;
  float Bumps = 0.22f;  // how uneven the ground is, in metres

  std::vector<Floor> floors;  // below the things that stand there

  float WayToWater(float angle) const;  // in degrees
  /// Part of the way to the water: 0 in the middle, 1 at the shore.
  float Out(const glm::vec2& at) const;
  float HeightAt(const glm::vec2& at) const;
  /// The ground's height without ways and floors.
  float WildHeightAt(const glm::vec2& at) const;

  FIELDS(Relief, Shore, Rings, Hills, Ways, Bumps)
};

/// Smooth noise between -1 and 1, always the same for a seed.
float Noise(const glm::vec2& at, float length, int seed);

}  // namespace game::terrain
