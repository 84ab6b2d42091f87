#pragma once

namespace engine {
class Container;
}

namespace game::shop {

/// Offers that come by themselves.
void InstallOffersOfScene(engine::Container& scene);

}  // namespace game::shop
