// Lets scripts open a box with its loot or the super chest, and catch special things.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/player/Movement.hpp"
#include "game/windows/SuperboxManager.hpp"
#include "game/world/DropContainerManager.hpp"

namespace boxes_scripts {

using namespace game;

const engine::script::Command kLoot("loot UID", [](std::string uid) {
  auto& scene = engine::Scenes::Services();
  engine::Object& object = engine::Object::Make(uid);
  object.SetTag("DropContainer");
  object.SetPosition(scene.Get<player::Movement>().Position());
  auto& component = object.Add<world::DropContainerComponent>();
  component.Uid = uid;
  auto& boxes = scene.Get<world::DropContainerManager>();
  boxes.CreateContainer(component, false);
  boxes.Open(component);
});

/// Gives the player a special thing from the sea, such as a sea chest.
const engine::script::Command kCatch("catch KIND", [](std::string kind) {
  engine::Scenes::Services().Get<core::AddSpecialItem>().Fire(kind);
});

const engine::script::Command kSuperbox("superbox", [] {
  engine::Scenes::Services()
      .Get<ui::WindowsController>()
      .Window<windows::SuperboxManager, windows::SuperboxWindowValue>()
      .Fire({});
});

}  // namespace boxes_scripts
