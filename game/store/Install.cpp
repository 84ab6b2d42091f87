#include "game/store/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/store/Identifiers.hpp"

namespace game::store {

void InstallStore(engine::Container& run) { run.Bind<Identifiers>(); }

}  // namespace game::store
