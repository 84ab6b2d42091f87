#pragma once

namespace engine {
class Container;
}

namespace game::save {

/// What lives for the whole run.
void InstallSave(engine::Container& run);

}  // namespace game::save
