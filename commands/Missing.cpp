// Lets scripts choose what somebody is told who lacks something.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/DataService.hpp"

namespace missing_scripts {

/// As if something had been missing nine times.
const engine::script::Command kPackNext("packnext", [] {
  engine::Scenes::Services().Get<game::core::IDataService>().SetInt("one.item.offer.starter", 9);
});

}  // namespace missing_scripts
