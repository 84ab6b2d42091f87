#pragma once

namespace engine {
class Container;
}

namespace game::shop {

/// All that paying needs, for a scene without the shop.
void InstallPurchases(engine::Container& scene);
void InstallShopOfScene(engine::Container& scene);

}  // namespace game::shop
