#pragma once

namespace engine {
class Container;
}

namespace game::progression {

void InstallProgressionOfScene(engine::Container& scene);

}  // namespace game::progression
