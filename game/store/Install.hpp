#pragma once

namespace engine {
class Container;
}

namespace game::store {

/// Binds what lives for the whole run.
void InstallStore(engine::Container& run);
void InstallStoreOfScene(engine::Container& scene);

}  // namespace game::store
