// The shaders of models. Models that share a mesh are drawn together, each with its own matrix and colour.
#pragma once

#include "engine/graphics/Gl.hpp"

namespace engine {

struct ModelShaders {
  ShaderProgram lit[2], plain[2];  // without and with a texture
  ShaderProgram small;             // lit only at the vertices, for models that look small
  ShaderProgram joined, dark;      // for batches, and for their triangles that need no shadow map
  ShaderProgram finer;             // for batches whose shadows are all on the finer map
  ShaderProgram rim, depth, joinedDepth;
  ShaderProgram numbers;  // for batches: colours each triangle with the index of its last vertex

  ModelShaders();
};
const ModelShaders& TheModelShaders();

}  // namespace engine
