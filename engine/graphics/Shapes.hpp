// The triangles of model parts: flat faces, each with a shade of its own, so that wood and stone look alive.
#pragma once

#include "engine/graphics/Model.hpp"

namespace engine {

void AddShape(const ModelPart& part, Lod lod, std::vector<Mesh::Vertex>& vertices);

}  // namespace engine
