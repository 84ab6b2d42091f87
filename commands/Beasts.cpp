// Lets scripts look at models of creatures in the scene "Beasts", and put living creatures into the game.
#include "engine/app/Script.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/Template.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/Strings.hpp"
#include "game/enemies/BuildAStarNavMesh.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/map/MultiBot.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/BotClothEquipment.hpp"
#include "game/player/Movement.hpp"

namespace beasts_scripts {

using namespace game;

engine::Container& Services() { return engine::Scenes::Services(); }

engine::Ref<engine::Object> shown;

/// Shows the model alone, seen from the front right, after so many seconds in a state of its animator.
engine::Routine ShowBeast(std::string kind, std::string state, std::optional<float> seconds,
                          std::optional<float> distance, std::optional<float> height) {
  if (shown) shown->DestroyNow();
  engine::Object* const found = engine::FindTemplate("Enemy/" + kind);
  if (!found) throw engine::script::Failure("a creature", kind);
  shown = engine::Copy(*found);
  shown->SetPosition({0, height.value_or(0), 0});
  engine::Object& camera = engine::Camera::Main()->Owner();
  const float away = distance.value_or(3.5f);
  camera.SetPosition({0.55f * away, 0.35f * away, 0.76f * away});
  camera.LookAt({0, 0.12f * away, 0});
  co_await engine::NextFrame();
  auto& animator = *engine::Ref(shown->FindBelow<engine::Animator>());
  animator.SetBool("Alarm", state == "Alarm");
  animator.SetFloat("Walking", state == "Run" ? 1 : state == "Walk" ? 0.5f : 0);
  animator.Play(state);
  co_await engine::Seconds{seconds.value_or(0)};
}
const engine::script::Command kBeast("beast KIND STATE [SECONDS] [DISTANCE] [HEIGHT]", ShowBeast);
/// Dresses the shown model in these clothes, and turns it to this angle.
const engine::script::Command kDress("dress CLOTHES [TURN]", [](std::string clothes,
                                                                std::optional<float> turn) {
  auto& equipment = *engine::Ref(shown->FindBelow<player::BotClothEquipment>());
  equipment.Inject(engine::Asset<player::ClothData>("ClothData"));
  equipment.Equip(core::Split(clothes, ","));
  shown->SetAngles({0, turn.value_or(0), 0});
});

/// The place `x` metres to the right of the player and `z` ahead, as if the player looked along z. On an
/// island it is on the ground.
glm::vec3 Place(float x, float z) {
  const glm::vec3 above = Services().Get<player::Movement>().Position() + glm::vec3(x, 0, z);
  const auto ground = engine::physics::Raycast({above + glm::vec3(0, 30, 0), {0, -1, 0}}, 60, {"Island"});
  return ground ? ground->point + glm::vec3(0, 0.05f, 0) : above;
}

/// Puts an island behind the dove and the player into its middle, looking along z.
const engine::script::Command kLand("land", [] {
  core::kPlayerPosition.Own(Services().Get<core::ObserverManager>())->SetValue(core::PositionType::Island);
  constexpr glm::vec3 kIsland(0, 0, -150);
  engine::Copy(*engine::FindTemplate("Beasts/Ground")).SetPosition(kIsland);
  Services().Get<enemies::IBuildNavMesh>().EnableNavMesh(kIsland + glm::vec3(0, 2, 0), {60, 6, 60});
  auto& movement = Services().Get<player::Movement>();
  movement.SetPosition(kIsland + glm::vec3(0, 0.81f, 0));
  Services().Get<core::PlayerLookAt>().Fire(movement.CameraPosition() + glm::vec3(0, 0, 10), 0);
});
const engine::script::Command kEnemy("enemy KIND LEVEL X Z [ANGLE]", [](std::string kind, int level, float x,
                                                                        float z, std::optional<float> angle) {
  auto& enemies = Services().Get<enemies::EnemyFabric>();
  if (!enemies.Create({kind, level}, Place(x, z), {0, angle.value_or(180), 0}))
    throw engine::script::Failure("an enemy", kind);
});
void SetStranger(int level, std::string clothes, std::string weapon, float x, float z) {
  map::MultiBot bot;
  bot.Level = level;
  bot.Name = "Old Anchovy";
  bot.Type = enemies::EnemyActionType::Active;
  bot.Cloth.Cloth = core::Split(clothes, ",");
  bot.Weapon.Weapon = weapon;
  Services().Get<enemies::EnemyFabric>().CreateBot(bot, Place(x, z));
}
/// Builds a dove far from home, with a gap and walls. The player stands at one end and a stranger at the
/// other.
const engine::script::Command kRaft("raft LEVEL CLOTHES WEAPON", [](int level, std::string clothes,
                                                                    std::string weapon) {
  constexpr glm::vec3 kThere(400, 0, 400);
  constexpr float kFloor = 1.5f;
  const auto build = [&](const char* what, float x, float z) {
    engine::Object& built = engine::Copy(*engine::FindTemplate("Construction/" + std::string(what) + ".0"));
    built.SetPosition(kThere + glm::vec3(x, 0, z) * kFloor);
    built.SetAngles({0, what == std::string("ThatchWall") ? 90 : 0, 0});
  };
  for (int x = -1; x <= 1; ++x)
    for (int z = 0; z < 7; ++z)
      if (x == 1 || z != 2) build("WoodenFoundation", x, z);
  build("ThatchWall", 0, 3.5f);
  build("ThatchWall", 1, 3.5f);
  Services().Get<enemies::IBuildNavMesh>().EnableNavMesh(kThere + glm::vec3(0, 0, 3 * kFloor),
                                                         {2 * kFloor, 9, 6 * kFloor});
  auto& movement = Services().Get<player::Movement>();
  movement.SetPosition(kThere + glm::vec3(0, 0.81f, 0));
  Services().Get<core::PlayerLookAt>().Fire(movement.CameraPosition() + glm::vec3(0, 0, 10), 0);
  SetStranger(level, clothes, weapon, 0, 6 * kFloor);
  Services().Get<enemies::EnemyFabric>().SetSharkNewPlace("Shark", kThere, 14);
});
const engine::script::Command kStranger("stranger LEVEL CLOTHES WEAPON X Z", SetStranger);
/// Turns the player to the enemy in each frame, and strikes or shoots with the belt's first item.
engine::Routine Fight(std::string kind, float seconds) {
  for (const double end = engine::clock::Game() + seconds; engine::clock::Game() < end;) {
    auto* const enemies = Services().Try<enemies::EnemyFabric>();  // none after the player's death
    const enemies::IEnemyManager* const enemy = enemies ? enemies->GetEnemy(kind) : nullptr;
    if (!enemy || !enemy->IsAlive()) co_return;
    Services().Get<core::PlayerLookAt>().Fire(enemy->GetObject()->Position() + glm::vec3(0, 0.7f, 0), 0);
    Services().Get<player::ActivityController>().PressButton(0);
    co_await engine::NextFrame();
  }
}
const engine::script::Command kFight("fight KIND SECONDS", Fight);

const engine::script::Command kHit("strike KIND DAMAGE", [](std::string kind, float damage) {
  enemies::IEnemyManager* const enemy = Services().Get<enemies::EnemyFabric>().GetEnemy(kind);
  if (!enemy) throw engine::script::Failure("an enemy", kind);
  enemy->DoDamage(damage);
});

/// Tells what each enemy does, and where in metres from the player: "Spider.1 hunts at 2 3; ...".
const engine::script::Report kEnemies("enemies", [] {
  const glm::vec3 middle = Services().Get<player::Movement>().Position();
  std::string text;
  for (const enemies::IEnemyManager* const enemy : Services().Get<enemies::EnemyFabric>().GetManagers()) {
    const glm::vec3 place = enemy->GetObject()->Position() - middle;
    const char* const does = !enemy->IsAlive() ? "is dead" : enemy->IsAggressiveNow() ? "hunts" : "is calm";
    text += engine::Format("{0} {1} at {2} {3}; ", enemy->GetTruncateUid(), does,
                           engine::NumberText(place.x, 3), engine::NumberText(place.z, 3));
  }
  return text;
});

}  // namespace beasts_scripts
