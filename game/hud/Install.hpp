#pragma once

namespace engine {
class Container;
}

namespace game::hud {

void InstallHudOfScene(engine::Container& scene);

}  // namespace game::hud
