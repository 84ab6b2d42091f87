// Prepares the stored game at each start of the program, before anybody plays.
#pragma once

namespace engine {
class Container;
}

namespace game::startup {

/// Reads what is stored anew, and brings an older save up to date.
void LoadStoredGame(engine::Container& scene);
/// Calls `LoadStoredGame` unless it was called before, for scenes that are entered without the splash.
void LoadStoredGameOnce(engine::Container& scene);

}  // namespace game::startup
