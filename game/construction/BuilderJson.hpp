// The older layout of doves, on a grid of half cells. The doves of strangers still have it, and the player's
// dove in older saves.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"

namespace game::construction {

/// Where in its cell a construction stands. Layouts store these values as numbers. The values are compared as
/// a whole, never bit by bit.
enum class Air {
  None = 0,
  Ground = 1,
  TopLeft = 2,
  Top = 4,
  TopRight = 8,
  Left = 16,
  Center = 32,
  Right = 64,
  BottomLeft = 128,
  Bottom = 256,
  BottomRight = 512,
  Wall = Top | Left | Right | Bottom,
  Pillar = TopLeft | TopRight | BottomLeft | BottomRight
};
NAMES(Air, None, Ground, Center, Wall, Pillar)

/// What a construction is, or what it has to stand on.
enum class SectionType { None, Ground, Wall, Center, InWater, InWaterConnected, AirGround, Pillar, OnWall };
NAMES(SectionType, None, Ground, Wall, Center, InWater, InWaterConnected, AirGround, Pillar, OnWall)

/// Where constructions of this type stand in their cells.
Air PlacementOf(SectionType type);

/// Half cells to the right, ahead and up, in this order.
using Location = glm::ivec3;

/// A place on the grid that a construction can take.
struct SectionChild {
  Location Place{0};
  Air Orientation = Air::None;
  bool operator==(const SectionChild&) const = default;
};

struct Section {
  std::string Uid;
  std::string Element;      // the construction
  int X = 0, Y = 0, Z = 0;  // on the grid; Z is the height
  glm::vec3 Position{0};
  int Level = 0, Angle = 0;
  Air Orientation = Air::None;
  FIELDS(Section, Uid, Element, X, Y, Z, Position, Level, Angle, Orientation)

  /// Compares the sums of x and z: -1 when this section's is smaller, 1 when it is larger, else 0.
  int CompareTo(const Section& other) const;
  SectionChild Place() const { return {{X, Y, Z}, Orientation}; }
  /// The places that this section holds up if its construction is of this type.
  std::vector<SectionChild> GetChilds(SectionType type) const;
  /// The places from which another piece can hold this section up, if the section has to stand on `type`.
  std::vector<SectionChild> GetSupportChilds(SectionType type) const;
};

struct BuilderJson {
  std::vector<Section> Sections;
  FIELDS(BuilderJson, Sections)
};

/// The present name of a construction. Some had other names when older layouts were made.
std::string NewName(const std::string& element);

}  // namespace game::construction
