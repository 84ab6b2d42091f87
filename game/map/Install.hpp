#pragma once

namespace engine {
class Container;
}

namespace game::map {

/// Binds what lives for the whole run.
void InstallMap(engine::Container& run);
void InstallMapOfScene(engine::Container& scene);

}  // namespace game::map
