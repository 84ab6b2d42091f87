#pragma once

#include "engine/container/Signal.hpp"

namespace game::bundles {

enum class StartLoadingCondition { GameStartOnDove, GameStartOnIsland, GoOnIsland };

/// The map or an island is about to be shown, so what they need has to be there.
struct OpenMap : engine::Signal<StartLoadingCondition> {};

}  // namespace game::bundles
