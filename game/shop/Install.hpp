#pragma once

namespace engine {
class Container;
}

namespace game::shop {

/// Binds all that payments need, which is enough for a scene without the shop.
void InstallPurchases(engine::Container& scene);
void InstallShopOfScene(engine::Container& scene);

}  // namespace game::shop
