// Fewer triangles for what is seen from afar.
#pragma once

#include "engine/graphics/Model.hpp"

namespace engine {

/// Takes vertices away from the closed or open surface that begins at the corner `first`, as long as it stays
/// within `off` metres of where it was. Thin things stay as thick as they look.
void Simplify(std::vector<Mesh::Corner>& corners, size_t first, float off);

}  // namespace engine
