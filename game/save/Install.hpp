#pragma once

namespace engine {
class Container;
}

namespace game::save {

/// What lives for the whole run.
void InstallSave(engine::Container& run);
void InstallSaveOfScene(engine::Container& scene);

}  // namespace game::save
