#pragma once

namespace engine {
class Container;
}

namespace game::windows {

void InstallWindowsOfScene(engine::Container& scene);

}  // namespace game::windows
