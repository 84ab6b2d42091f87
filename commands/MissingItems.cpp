// Lets scripts choose what the game offers to a player who lacks something.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/DataService.hpp"

namespace missing_items_scripts {

/// Counts nine missing things. The next one, the tenth, brings the offer of a pack.
const engine::script::Command kPackNext("packnext", [] {
  engine::Scenes::Services().Get<game::core::IDataService>().SetInt("one.item.offer.starter", 9);
});

}  // namespace missing_items_scripts
