#pragma once

namespace engine {
class Container;
}

namespace game::stations {

void InstallStationsOfScene(engine::Container& scene);

}  // namespace game::stations
