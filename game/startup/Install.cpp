#include "game/startup/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/startup/ExtraSettings.hpp"

namespace game::startup {

void InstallStartup(engine::Container& run) {
  run.BindInstance(engine::Asset<ExtraSettings>("ExtraSettings"));
}

}  // namespace game::startup
