#pragma once

namespace engine {
class Container;
}

namespace game::stations {

void InstallStations(engine::Container& run);
void InstallStationsOfScene(engine::Container& scene);

}  // namespace game::stations
