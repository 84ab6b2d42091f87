// The shaders of models. Copies of one mesh differ by their place and tint.
#pragma once

#include "engine/graphics/Gl.hpp"

namespace engine {

struct ModelPrograms {
  Program lit[2], plain[2];  // without and with a picture
  Program small;             // lit at the vertices, for what is small in the picture
  Program joined, dark;      // for blocks, and for those parts of them that need no shadow map
  Program finer;             // for blocks whose shadows are all on the finer map
  Program rim, depth, joinedDepth;
  Program numbers;  // for blocks, with the number of its last vertex as a triangle's colour

  ModelPrograms();
};
const ModelPrograms& TheModelPrograms();

}  // namespace engine
