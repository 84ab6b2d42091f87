// Journeys over the map. Whoever wants one asks for it, and everybody hears where the traveller is.
#pragma once

#include <functional>
#include <glm/vec3.hpp>

#include "engine/container/Bound.hpp"
#include "engine/container/Signal.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/TimeProvider.hpp"

namespace game::map {

enum class PathOwner { Player, PlayerDove };
NAMES(PathOwner, Player, PlayerDove)

struct CreatePath : engine::Signal<PathOwner, core::MapPoint, core::MapPoint, bool> {};  // true: hurried
struct PathCreated : engine::Signal<PathOwner, core::MapPoint> {};         // also after a restart
struct UpdatePath : engine::Signal<PathOwner, glm::vec3, core::Ticks> {};  // where it is now, what remains
struct PathDone : engine::Signal<PathOwner, core::MapPoint> {};

}  // namespace game::map
