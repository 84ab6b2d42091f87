// Lets scripts use an item as the button of its belt cell does, and tells what the player carries.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/Activity.hpp"
#include "game/player/ArmsDrawer.hpp"

namespace hook {

using namespace game;

template <class T>
T& Get() {
  return engine::Scenes::Services().Get<T>();
}

const engine::script::Command kAct("act ITEM", [](std::string uid) {
  const items::Item& item = Get<items::Items>().Get(uid);
  Get<player::ArmsDrawer>().Draw(uid);
  for (player::IActivity* const activity : engine::Scenes::Services().GetAll<player::IActivity>())
    if (activity->Type() == item.Use) return activity->Act(&item);
});

const engine::script::Report kCarried("carried", [] {
  std::string all;
  for (const auto& cell : Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Storage->Cells())
    if (cell->Thing()) all += cell->Thing()->GetUid() + " " + std::to_string(cell->Quantity()) + "\n";
  return all;
});

}  // namespace hook
