// Signals of journeys over the map. `CreatePath` asks for a journey, and the others tell how it goes.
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
struct PathCreated : engine::Signal<PathOwner, core::MapPoint> {};  // also when a stored journey goes on
struct UpdatePath : engine::Signal<PathOwner, glm::vec3, core::Ticks> {};  // place and time left
struct PathDone : engine::Signal<PathOwner, core::MapPoint> {};

}  // namespace game::map
