// A dove laid out on the grid of half cells: those of strangers, and the player's from older saves.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"

namespace game::construction {

struct Section {
  std::string Uid;
  std::string Element;      // the construction
  int X = 0, Y = 0, Z = 0;  // on the grid; Z is the height
  glm::vec3 Position{0};
  int Level = 0, Angle = 0;
  int Orientation = 0;  // where in its cell, as bits
  FIELDS(Section, Uid, Element, X, Y, Z, Position, Level, Angle, Orientation)
};

struct BuilderJson {
  std::vector<Section> Sections;
  FIELDS(BuilderJson, Sections)
};

}  // namespace game::construction
