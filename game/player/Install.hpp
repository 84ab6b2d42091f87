#pragma once

namespace engine {
class Container;
}

namespace game::player {

/// What lives for the whole run.
void InstallPlayer(engine::Container& run);
void InstallPlayerOfScene(engine::Container& scene);
/// The scene after a death, which opens the `StatisticsWindow`.
void InstallGameOver(engine::Container& scene);

}  // namespace game::player
