// The shaders of models. Copies of one mesh differ by their place and tint.
#pragma once

#include "engine/graphics/Gl.hpp"

namespace engine {

struct ModelPrograms {
  Program lit[2], plain[2];  // without and with a picture
  Program unshaded;          // lit, where there are no shadows or no light that could throw them
  Program rim, depth;

  ModelPrograms();
};
const ModelPrograms& TheModelPrograms();

}  // namespace engine
