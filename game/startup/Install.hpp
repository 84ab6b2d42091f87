#pragma once

namespace engine {
class Container;
}

namespace game::startup {

/// What lives for the whole run.
void InstallStartup(engine::Container& run);
void InstallStartupOfScene(engine::Container& scene);

}  // namespace game::startup
