#pragma once

#include "engine/physics/Physics.hpp"
#include "engine/scene/Object.hpp"

namespace game::player {

/// Moves what was thrown on by these seconds of its bow. It turns along its way; what it meets stops it.
std::optional<engine::physics::Hit> Fly(engine::Object& thing, glm::vec3& velocity, float gravity,
                                        float seconds, engine::LayerMask mask);
/// So deep nothing will stop it any more.
inline bool IsLost(const engine::Object& thrown) { return thrown.Position().y < -10; }

}  // namespace game::player
