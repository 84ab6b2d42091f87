// Lets scripts set up dummies to hit, and arm the player.
#include "commands/TargetDummy.hpp"
#include "engine/app/Script.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/items/ContainersFactory.hpp"

namespace fight_scripts {

TargetDummy* last = nullptr;

const engine::script::Command kDummy("dummy HEALTH X Z", [](double health, double x, double z) {
  last = &TargetDummy::SetUp(engine::Scenes::Services(), {x, 0.03, z}, static_cast<float>(health));
});
const engine::script::Report kHealth("dummy", [] {
  return engine::Format("{0} {1}", last->IsAlive() ? "stands with" : "lies with", last->Health);
});

/// Puts the thing into the first cell of the belt.
const engine::script::Command kArm("arm THING [DURABILITY]", [](std::string uid, std::optional<int> left) {
  auto& services = engine::Scenes::Services();
  const auto belt = services.Get<game::items::ContainersFactory>().Belt();
  belt->Cells()[0]->Set(&services.Get<game::items::Items>().Get(uid), 1, left.value_or(0));
  belt->Fire();
});

}  // namespace fight_scripts
