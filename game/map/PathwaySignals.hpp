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

/// Asks how long a way is; answered at once with the owner, the end and the length.
struct PathDistance : engine::Signal<PathOwner, core::MapPoint, core::MapPoint,
                                     std::function<void(PathOwner, core::MapPoint, float)>> {};
struct CreatePath : engine::Signal<PathOwner, core::MapPoint, core::MapPoint, bool> {};  // true: hurried
struct PathCreated : engine::Signal<PathOwner, core::MapPoint> {};         // also after a restart
struct UpdatePath : engine::Signal<PathOwner, glm::vec3, core::Ticks> {};  // where it is now, what remains
struct PathDone : engine::Signal<PathOwner, core::MapPoint> {};
struct NoPath : engine::Signal<> {};

struct PathwaySignals {
  map::PathDistance& PathDistance = engine::Bound();
  map::CreatePath& CreatePath = engine::Bound();
  map::PathCreated& PathCreated = engine::Bound();
  map::UpdatePath& UpdatePath = engine::Bound();
  map::PathDone& PathDone = engine::Bound();
  map::NoPath& NoPath = engine::Bound();
};

}  // namespace game::map
