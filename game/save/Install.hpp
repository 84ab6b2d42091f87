#pragma once

namespace engine {
class Container;
}

namespace game::save {

/// What lives for the whole run. Tests that look into the stored data bind a store of their own instead.
void InstallStoredData(engine::Container& run);
void InstallSave(engine::Container& run);

void InstallSaveOfScene(engine::Container& scene);

}  // namespace game::save
