// What scripts about the dove do.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/player/PlayerManager.hpp"

namespace {

const engine::script::Command kCraft("craft RECIPE", [](std::string recipe) {
  engine::Scenes::Services().Get<game::core::WantCrafting>().Fire(recipe);
});
const engine::script::Command kRich("rich LEVEL DUBLONS", [](int level, int dublons) {
  auto& player = *engine::Scenes::Services().Get<game::player::PlayerManager>().GetPlayerJson();
  player.Level = level - 1;
  player.Dublon = dublons;
});

}  // namespace
