// Lets scripts gather plants and stones, and tells what is left of them.
#include <map>

#include "commands/GetService.hpp"
#include "engine/app/Script.hpp"
#include "engine/base/Text.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/World.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/Movement.hpp"
#include "game/world/SpawningResOnIslandManager.hpp"

namespace gathering {

using namespace game;

void LookAt(const engine::Object& thing) {
  const float height = thing.Find<engine::Collider>()->Bounds().center.y;
  GetService<core::PlayerLookAt>().Fire({thing.Position().x, height, thing.Position().z}, 0);
}

/// Puts the player before the nearest thing of that type, within reach or so many metres farther away.
const engine::script::Command kBeside("beside TYPE [FARTHER]", [](std::string type,
                                                                  std::optional<float> farther) {
  auto& player = GetService<player::Movement>();
  const engine::Object* nearest = nullptr;
  for (const auto* const marker : engine::World::FindAll<world::ResOnIslandComponentMarker>()) {
    const engine::Object& thing = marker->Owner();
    const auto distance = [&](const engine::Object& each) {
      return glm::distance(each.Position(), player.Position());
    };
    const bool isOne = marker->Type == type && thing.Layer() != 0;
    if (isOne && (!nearest || distance(thing) < distance(*nearest))) nearest = &thing;
  }
  if (!nearest) throw engine::script::Failure("one to gather", "no " + type);
  const engine::Box room = nearest->Find<engine::Collider>()->Bounds();
  const glm::vec3 way = player.Position() - nearest->Position();
  const float away = std::max(room.half.x, room.half.z) + 1 + farther.value_or(0);
  const glm::vec3 place = nearest->Position() + glm::normalize(glm::vec3(way.x, 0, way.z)) * away;
  const auto ground = engine::physics::Raycast({place + glm::vec3(0, 20, 0), {0, -1, 0}}, 40, {"Island"});
  player.SetPosition(ground ? ground->point + glm::vec3(0, 1, 0) : place);
  LookAt(*nearest);
});

/// Presses the first action button so many times, once a second.
engine::Routine Chop(int times) {
  for (; times > 0; --times) {
    GetService<core::PressButton>().Fire(core::TypeButtons::First);
    co_await engine::Seconds{1};
  }
}
const engine::script::Command kChop("chop TIMES", Chop);

/// What can be gathered here, and where something has been used up.
const engine::script::Report kGrowing("growing", [] {
  struct Kind {
    int left = 0;
    std::string gone;
  };
  std::map<std::string, Kind> kinds;
  for (const auto* const marker : engine::World::FindAll<world::ResOnIslandComponentMarker>()) {
    const engine::Object& thing = marker->Owner();
    Kind& kind = kinds[marker->Type];
    if (thing.Layer() == engine::LayerNumber("ResOnIsland"))
      ++kind.left;
    else
      kind.gone += engine::Format(", none at {0} {1}", std::lround(thing.Position().x),
                                  std::lround(thing.Position().z));
  }
  std::string text;
  for (const auto& [type, kind] : kinds) text += engine::Format("{0} {1}{2}\n", kind.left, type, kind.gone);
  return text;
});

const engine::script::Report kFishCaught("caught", [] {
  return std::to_string(std::lround(GetService<core::StatisticsManager>().Get("player.fishCaught"))) +
         " fish";
});

}  // namespace gathering
