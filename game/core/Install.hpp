#pragma once

namespace engine {
class Container;
}

namespace game::core {

/// What lives for the whole run.
void InstallCore(engine::Container& run);
/// What every scene has of its own.
void InstallCoreOfScene(engine::Container& scene);
/// The signals that only the game scene has.
void InstallGameSignals(engine::Container& scene);

}  // namespace game::core
