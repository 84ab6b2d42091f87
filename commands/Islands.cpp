// Lets scripts look at islands and single things. The scene "Islands" has nothing else but sea and sky.
#include "engine/app/Script.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Template.hpp"
#include "game/world/EnvironmentModel.hpp"

namespace islands_scripts {

engine::Ref<engine::Object> island;

/// The height of the ground at this place; 0 at sea.
float GroundAt(float x, float z) {
  const auto ground = engine::physics::Raycast({{x, 100, z}, {0, -1, 0}}, 200, {"Island"});
  return ground ? std::max(0.f, ground->point.y) : 0;
}

void LookFrom(const glm::vec3& eye, const glm::vec3& at) {
  engine::Object& camera = engine::Camera::Main()->Owner();
  camera.SetPosition(eye);
  camera.LookAt(at);
}

/// Shows an island as it is seen from a dove off its landing place.
const engine::script::Command kIsland("island NAME", [](std::string name) {
  if (island) island->DestroyNow();
  engine::Object* const found = engine::FindTemplate("Islands/" + name);
  if (!found) throw engine::script::Failure("an island", name);
  island = engine::Copy(*found);
  const glm::vec3 landing = island->Find<game::world::IslandPoints>()->PlayerSpawn->Position();
  LookFrom(landing + glm::normalize(glm::vec3(landing.x, 0, landing.z)) * 48.f + glm::vec3(0, 3, 0),
           {0, 7, 0});
});

/// Looks from one place to another. The camera is `eyes` metres above the ground, and looks at a point
/// `higher` metres above it.
const engine::script::Command kEyes("eyes X Z TO_X TO_Z [HIGHER] [EYES]",
                                    [](float x, float z, float toX, float toZ, std::optional<float> higher,
                                       std::optional<float> eyes) {
                                      LookFrom({x, GroundAt(x, z) + eyes.value_or(1.6f), z},
                                               {toX, GroundAt(toX, toZ) + higher.value_or(1.5f), toZ});
                                    });

/// Shows a template alone. `turn` is the camera's angle, and `nearer` brings the camera so many times nearer.
const engine::script::Command kThing("thing TEMPLATE [TURN] [NEARER]", [](std::string name,
                                                                          std::optional<float> turn,
                                                                          std::optional<float> nearer) {
  if (island) island->DestroyNow();
  engine::Object* const found = engine::FindTemplate(name);
  if (!found) throw engine::script::Failure("a template", name);
  island = engine::Copy(*found);
  const engine::Box room = engine::BoundsOf(*island);
  const glm::vec3 way = engine::FromAngles({-18, turn.value_or(30), 0}) * glm::vec3(0, 0, 1);
  LookFrom(room.center + way * (glm::length(room.half) * 1.9f / nearer.value_or(1)), room.center);
});

/// Looks at the island like a player who has just come ashore.
const engine::script::Command kAshore("ashore", [] {
  const auto* const points = island->Find<game::world::IslandPoints>();
  LookFrom(points->PlayerSpawn->Position() + glm::vec3(0, 1.6f, 0),
           points->View->Position() + glm::vec3(0, 2, 0));
});

}  // namespace islands_scripts
