// Mesh simplification by edge collapse: fewer triangles for what is seen from afar.
#pragma once

#include "engine/graphics/Model.hpp"

namespace engine {

/// Removes vertices from the surface that begins at index `first` of `vertices`, as long as it stays within
/// `off` metres of where it was. Thin things change less.
void Simplify(std::vector<Mesh::Vertex>& vertices, size_t first, float off);

}  // namespace engine
