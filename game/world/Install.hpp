#pragma once

namespace engine {
class Container;
}

namespace game::world {

void InstallWorldOfScene(engine::Container& scene);

}  // namespace game::world
