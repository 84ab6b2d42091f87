// Lets scripts find something afloat, and tells what the player carries.
#include "engine/app/Script.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/FloatingItemsManager.hpp"

namespace hook {

using namespace game;

template <class T>
T& Get() {
  return engine::Scenes::Services().Get<T>();
}

/// Something before the player that a hook reaches well, of this kind if one is told.
engine::Object* NearestAfloat(const std::optional<std::string>& kind) {
  const engine::Object& eyes = engine::Camera::Main()->Owner();
  for (const auto& item : Get<player::FloatingItemsManager>().Items) {
    if (!item || !item->IsFloating || (kind && item->Uid != *kind)) continue;
    const glm::vec3 way = item->Owner().Position() - eyes.Position();
    if (way.z > 6 && glm::length(way) < 13 && std::abs(way.x) < way.z * 0.4f) return &item->Owner();
  }
  return nullptr;
}

const engine::script::Command kSight("sight [KIND]", [](std::optional<std::string> kind) -> engine::Routine {
  while (!NearestAfloat(kind)) co_await engine::NextFrame{};
  Get<core::PlayerLookAt>().Fire(NearestAfloat(kind)->Position(), 0.3f);
  co_await engine::Seconds{0.5};
});

/// Beside the dove or far away, whatever the current brings.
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
