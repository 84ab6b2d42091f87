#pragma once

namespace engine {
class Container;
}

namespace game::startup {

/// What lives for the whole run.
void InstallStartup(engine::Container& run);
void InstallStartupOfScene(engine::Container& scene);

/// All features together: the run, but for the store that it needs, and the game scene.
void InstallRun(engine::Container& run);
void InstallGame(engine::Container& scene);

}  // namespace game::startup
