// What the story will do on islands, and what is there.
#include "engine/app/Script.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/world/IslandsGenerator.hpp"

namespace ashore_scripts {

using namespace game;

template <class T>
T& The() {
  return engine::Scenes::Services().Get<T>();
}

const engine::script::Command kHappen("happen STATISTIC",
                                      [](std::string key) { The<core::StatisticsAdd>().Fire(key, 1); });

/// Every box with its things, and where the player is.
const engine::script::Report kAshore("ashore", [] {
  const core::MapPoint place = The<map::PlayerPositionManager>().PlayerPosition().Kelvar.Point;
  std::string text = std::string(engine::NameOf(place.Type)) + " " + std::to_string(place.Id) + "\n";
  for (const auto& [id, looted] : The<world::DropContainerManager>().All()) {
    text += looted.Box->Uid + ":";
    for (const items::ItemForAdd& item : looted.Box->GetItemsFromStorage().Items)
      text += " " + std::to_string(item.Quantity) + " " + item.Uid;
    text += "\n";
  }
  return text;
});

}  // namespace ashore_scripts
