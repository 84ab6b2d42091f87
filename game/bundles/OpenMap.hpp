#pragma once

#include "engine/container/Signal.hpp"

namespace game::bundles {

enum class StartLoadingCondition { GameStartOnDove, GameStartOnIsland, GoOnIsland };

/// Fired when the game starts, and when the player wants to see the map. Missing bundles are downloaded then.
struct OpenMap : engine::Signal<StartLoadingCondition> {};

}  // namespace game::bundles
