#pragma once

namespace engine {
class Container;
}

namespace game::enemies {

void InstallEnemiesOfScene(engine::Container& scene);

}  // namespace game::enemies
