#include "game/store/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/store/Identifiers.hpp"
#include "game/store/MarketController.hpp"

namespace game::store {

void InstallStore(engine::Container& run) {
  run.Bind<Identifiers>();
  run.Bind<MarketController>();
}

}  // namespace game::store
