// The shaders of models. Models that share a mesh are drawn together, each with its own matrix and colour.
#pragma once

#include "engine/graphics/Gl.hpp"

namespace engine {

struct ModelPrograms {
  Program lit[2], plain[2];  // without and with a texture
  Program small;             // lit only at the vertices, for models that look small
  Program joined, dark;      // for blocks, and for their triangles that need no shadow map
  Program finer;             // for blocks whose shadows are all on the finer map
  Program rim, depth, joinedDepth;
  Program numbers;  // for blocks: colours each triangle with the index of its last vertex

  ModelPrograms();
};
const ModelPrograms& TheModelPrograms();

}  // namespace engine
