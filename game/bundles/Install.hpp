#pragma once

namespace engine {
class Container;
}

namespace game::bundles {

void InstallBundlesOfScene(engine::Container& scene);

}  // namespace game::bundles
