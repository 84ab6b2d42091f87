#pragma once

namespace engine {
class Container;
}

namespace game::save {

/// Binds the stored settings. Tests that look into these bind a store of their own instead.
void InstallStoredData(engine::Container& run);
void InstallSave(engine::Container& run);

void InstallSaveOfScene(engine::Container& scene);

}  // namespace game::save
