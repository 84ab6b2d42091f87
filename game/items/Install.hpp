#pragma once

namespace engine {
class Container;
}

namespace game::items {

/// Binds what lives for the whole run.
void InstallItems(engine::Container& run);
void InstallItemsOfScene(engine::Container& scene);

}  // namespace game::items
