#pragma once

namespace engine {
class Container;
}

namespace game::core {

/// Binds what lives for the whole run.
void InstallCore(engine::Container& run);
void InstallCoreOfScene(engine::Container& scene);
/// Binds only the signals of the premium currency.
void InstallCurrency(engine::Container& scene);

}  // namespace game::core
