#pragma once

namespace engine {
class Container;
}

namespace game::core {

/// What lives for the whole run.
void InstallCore(engine::Container& run);
void InstallCoreOfScene(engine::Container& scene);
/// The signals of the premium currency alone.
void InstallCurrency(engine::Container& scene);

}  // namespace game::core
