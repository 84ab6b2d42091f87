#pragma once

namespace engine {
class Container;
}

namespace game::shop {

void InstallShopOfScene(engine::Container& scene);

}  // namespace game::shop
