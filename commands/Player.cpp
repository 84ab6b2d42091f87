// Lets scripts use tools, change how the player feels, dress, teach and move the player, and tells how the
// player is.
#include "engine/app/Script.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/World.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/Characteristics.hpp"
#include "game/player/Movement.hpp"
#include "game/player/Player3dManager.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"

namespace player_scripts {

using game::player::ArmsDrawer;

ArmsDrawer& Arms() { return *engine::Ref<ArmsDrawer>(engine::World::Find<ArmsDrawer>()); }

const engine::script::Command kDraw("draw TOOL", [](std::string tool) {
  Arms().Disable();
  Arms().Draw(tool);
});
const engine::script::Command kUse("use", [] { Arms().Use([] {}); });

const engine::script::Command kFeel("feel CHARACTERISTIC MORE", [](std::string uid, int more) {
  using namespace game::player;
  engine::Scenes::Services().Get<ICharacteristicManager>().Change(uid, {EffectType::increment, more});
});
const engine::script::Report kVitals("vitals", [] {
  auto& characteristics = engine::Scenes::Services().Get<game::player::ICharacteristicManager>();
  std::string vitals;
  for (const char* uid : {"Health", "Hunger", "Thirst", "Temperature"}) {
    vitals += characteristics.GetInfo(uid) + ' ';
  }
  return vitals;
});
const engine::script::Command kHurt("hurt KIND AMOUNT", [](std::string kind, int amount) {
  engine::Scenes::Services().Get<game::core::Damage>().Fire(true, kind, amount);
});

const engine::script::Command kWear("wear PLACE THING", [](int place, std::string uid) {
  auto& services = engine::Scenes::Services();
  auto& cell = *services.Get<game::items::ContainersFactory>().Equipment()->Cells().at(place);
  cell.Set(&services.Get<game::items::Items>().Get(uid), 1, 10);
  services.Get<game::player::Player3dView>().UpdateCloth();
});
const engine::script::Command kLearn("learn EXPERIENCE", [](int amount) {
  engine::Scenes::Services().Get<game::core::AddQuantityExperience>().Fire(amount);
});
/// 1 ends the lessons, but without the gifts that would open by themselves afterwards.
const engine::script::Command kTaught("taught IS", [](bool is) {
  game::core::Lessons::TutorialDone = is;
  game::ui::PriorityWindow::Current = game::ui::PriorityWindow::WindowNames::StartOffer;
  if (!is) return;
  engine::Container& services = engine::Scenes::Services();
  services.Get<game::quests::QuestManager>().Clear();  // ends the running lessons
  game::core::Lessons::IsLoaded = true;                // or nothing would count for quests
  services.Get<game::core::TutorialDone>().Fire();
  services.Get<game::core::IDataService>().SetInt("RateUs.Show.Count", 1);  // the game won't ask for a rating
});

/// Puts the player onto the floor at this height, looking along z.
const engine::script::Command kStand("stand X Z [HEIGHT]", [](double x, double z,
                                                              std::optional<double> height) {
  auto& movement = engine::Scenes::Services().Get<game::player::Movement>();
  movement.SetPosition({x, 0.81f + height.value_or(0), z});
  engine::Scenes::Services().Get<game::core::PlayerLookAt>().Fire(
      movement.CameraPosition() + glm::vec3(0, 0, 10), 0);
});

const engine::script::Report kPlayer("player", [] {
  auto& movement = engine::Scenes::Services().Get<game::player::Movement>();
  const std::string does = movement.IsSwimming() ? "swims" : movement.Grounded() ? "stands" : "is in the air";
  const glm::vec3& at = movement.Position();
  return engine::Format("{0} at {1} {2} {3}", does, at.x, at.y, at.z);
});

}  // namespace player_scripts
