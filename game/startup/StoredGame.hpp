// Prepares the stored game at each start of the program, before anybody plays.
#pragma once

namespace engine {
class Container;
}

namespace game::startup {

/// Reads what is stored anew, and brings an older save up to date.
void PrepareStoredGame(engine::Container& scene);
/// Calls `PrepareStoredGame` unless it was called before, for scenes that are entered without the splash.
void PrepareStoredGameOnce(engine::Container& scene);

}  // namespace game::startup
