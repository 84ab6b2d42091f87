#pragma once

namespace engine {
class Container;
}

namespace game::shop {

/// Binds the offers that come by themselves, the festive shop and the like.
void InstallOffersOfScene(engine::Container& scene);

}  // namespace game::shop
