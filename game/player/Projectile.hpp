#pragma once

#include "engine/physics/Physics.hpp"
#include "engine/scene/Object.hpp"

namespace game::player {

/// Moves `thing` along its curve for `seconds` and turns it ahead. If something is in the way, returns that
/// and leaves `thing` where it was.
std::optional<engine::physics::Hit> MoveProjectile(engine::Object& thing, glm::vec3& velocity, float gravity,
                                                   float seconds, engine::LayerMask mask);
/// Whether `thrown` has fallen so deep that nothing will stop it any more.
inline bool IsProjectileLost(const engine::Object& thrown) { return thrown.Position().y < -10; }

}  // namespace game::player
