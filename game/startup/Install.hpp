#pragma once

namespace engine {
class Container;
}

namespace game::startup {

/// Binds what lives for the whole run.
void InstallStartup(engine::Container& run);
void InstallStartupOfScene(engine::Container& scene);

/// Binds all features together: for the run, which needs `save::InstallStoredData` before it, and for the
/// game scene.
void InstallRun(engine::Container& run);
void InstallGame(engine::Container& scene);

}  // namespace game::startup
