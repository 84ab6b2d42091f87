#pragma once

namespace engine {
class Container;
}

namespace game::store {

/// What lives for the whole run.
void InstallStore(engine::Container& run);
void InstallStoreOfScene(engine::Container& scene);

}  // namespace game::store
