#pragma once

namespace engine {
class Container;
}

namespace game::construction {

void InstallConstructionOfScene(engine::Container& scene);

}  // namespace game::construction
