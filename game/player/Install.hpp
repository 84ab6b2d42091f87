#pragma once

namespace engine {
class Container;
}

namespace game::player {

/// Binds the services that live for the whole run.
void InstallPlayer(engine::Container& run);
void InstallPlayerOfScene(engine::Container& scene);
/// Binds the services of the scene after a death, which opens the `StatisticsWindow`.
void InstallGameOver(engine::Container& scene);

}  // namespace game::player
