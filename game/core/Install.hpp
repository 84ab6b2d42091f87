#pragma once

namespace engine {
class Container;
}

namespace game::core {

/// What lives for the whole run.
void InstallCore(engine::Container& run);
/// The signals that only the game scene has.
void InstallGameSignals(engine::Container& scene);

}  // namespace game::core
