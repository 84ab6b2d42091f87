#pragma once

#include "engine/physics/Physics.hpp"
#include "engine/scene/Object.hpp"

namespace game::player {

/// Moves `thing` on along its curve for `seconds`. It turns to where it flies. Returns what stops it.
std::optional<engine::physics::Hit> Fly(engine::Object& thing, glm::vec3& velocity, float gravity,
                                        float seconds, engine::LayerMask mask);
/// Whether `thrown` has fallen so deep that nothing will stop it any more.
inline bool IsLost(const engine::Object& thrown) { return thrown.Position().y < -10; }

}  // namespace game::player
