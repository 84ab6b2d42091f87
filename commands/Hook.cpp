// Lets scripts hook what is afloat, and tells what the player carries.
#include <sstream>

#include "engine/app/Script.hpp"
#include "engine/app/ScriptInput.hpp"
#include "engine/app/Window.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/FloatingItemsManager.hpp"
#include "game/player/HookDrawer.hpp"
#include "game/ui/WindowsController.hpp"

namespace hook {

using namespace game;

template <class T>
T& Get() {
  return engine::Scenes::Services().Get<T>();
}

/// Something afloat before the player, in good reach of the hook, and of this kind if one is given.
engine::Object* AnyAfloat(const std::optional<std::string>& kind) {
  const engine::Object& eyes = engine::Camera::Main()->Owner();
  for (const auto& item : Get<player::FloatingItemsManager>().Items) {
    if (!item || !item->IsEnabled() || (kind && item->Uid != *kind)) continue;
    const glm::vec3 way = item->Owner().Position() - eyes.Position();
    if (way.z > 6 && glm::length(way) < 13 && std::abs(way.x) < way.z * 0.4f) return &item->Owner();
  }
  return nullptr;
}

engine::Routine Sight(std::optional<std::string> kind) {
  while (!AnyAfloat(kind)) co_await engine::NextFrame{};
  Get<core::PlayerLookAt>().Fire(AnyAfloat(kind)->Position(), 0.3f);
  co_await engine::Seconds{0.5};
}
const engine::script::Command kSight("sight [KIND]", Sight);

/// The first thing in a list like "Log 2 Trash 4" of which the player has too few, or "". With `isSeen` only
/// things that float before the player count.
std::string Wanted(const std::string& all, bool isSeen) {
  std::istringstream words(all);
  std::string item;
  for (int number = 0; words >> item >> number;)
    if (Get<items::PlayerBackpacksManager>().Count({item}) < number && (!isSeen || AnyAfloat(item)))
      return item;
  return "";
}

/// Throws the hook at what floats by until the player carries so many of each thing.
engine::Routine Hook(std::string all) {
  auto& hook = Get<player::HookDrawer>();
  while (!Wanted(all, false).empty()) {
    const std::string next = Wanted(all, true);
    if (next.empty()) {
      co_await engine::NextFrame{};
      continue;
    }
    co_await Sight(next);
    const glm::vec2 middle = engine::Window::Size() / 2;
    engine::Input::PressFinger(0, middle, true);
    for (int frame = 0; frame < 3; ++frame) co_await engine::NextFrame{};
    engine::Input::PressFinger(0, middle, false);
    co_await engine::RealSeconds{1};
    if (Get<ui::WindowsController>().OpenWindows() > 1)  // a workshop stood in the way
      co_await engine::script::Hold("Escape", 0);
    while (hook.IsFlying()) co_await engine::NextFrame{};
    co_await engine::Seconds{1};
  }
}
const engine::script::Command kHook("hook ITEMS", Hook);

/// Puts something afloat at this place.
const engine::script::Command kAfloat("afloat KIND X Z", [](std::string kind, double x, double z) {
  Get<core::SpawnSpecialPickable>().Fire(kind, {x, 0, z});
});

const engine::script::Report kHaul("haul", [] {
  return Get<core::StatisticsManager>().GetLocalEntry("container.collected.any").Total > 0 ? "something"
                                                                                           : "nothing";
});

const engine::script::Report kCarried("carried", [] {
  std::string all;
  for (const auto& cell : Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Storage->Cells())
    if (cell->Thing()) all += cell->Thing()->GetUid() + " " + std::to_string(cell->Quantity()) + "\n";
  return all;
});

}  // namespace hook
