#include "game/world/SpawingObjectsManagerForIsland.hpp"

#include <numeric>

#include "engine/base/Random.hpp"
#include "engine/physics/Physics.hpp"
#include "game/bundles/Resources.hpp"
#include "game/core/Caster.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/MathUtils.hpp"

namespace game::world {
namespace {

const engine::LayerMask& Ground() {
  static const engine::LayerMask kIsland{"Island"};
  return kIsland;
}

/// Puts a piece of trash on the ground below it, in a random direction.
void Drop(engine::Object& trash) {
  constexpr float kReach = 50, kSunk = 0.1f;
  const auto ground = engine::physics::Raycast({trash.Position(), {0, -1, 0}}, kReach, Ground());
  if (!ground) return;
  trash.SetPosition(ground->point - glm::vec3(0, kSunk, 0));
  const glm::vec3 angles = trash.Angles();
  trash.SetAngles({angles.x, engine::Chance().Int(0, 359), angles.z});
}

/// A random place near the middle of the island, or on the shore of a lake that lies there.
glm::vec3 DryPlace(const glm::vec3& center) {
  constexpr float kAround = 20, kFarthest = 60, kAbove = 100;
  constexpr int kTries = 10;
  for (float radius = kAround; radius < kFarthest; ++radius) {
    const glm::vec3 place =
        core::PointOnLayer::RandomInCircle(Ground(), center, radius, radius - kAround, kTries, kAbove);
    if (place.y >= center.y) return place;
  }
  return center;
}

}  // namespace

SpawingObjectsManagerForIsland::SpawingObjectsManagerForIsland() {
  engine::Bound<core::EnemyDestroy>().Listen(this, &SpawingObjectsManagerForIsland::OnEnemyDestroy);
}

void SpawingObjectsManagerForIsland::Create(const EnvironmentModel& places, IslandModel& model) {
  _model = &model;
  if (!core::Lessons::TutorialDone) {
    if (!model.Enemies.empty()) CreateEnemy(model.Enemies.front(), places.GetPlaceForEnemy(0));
    return;
  }
  std::vector<int> free(places.GetMaxEnemyPlaces());
  std::iota(free.begin(), free.end(), 0);
  core::MathUtils::Shuffle(free);
  for (enemies::EnemyIndex& enemy : model.Enemies) {
    int place = 0;
    if (free.empty()) {
      engine::LogError("Не найдено свободное место!");
    } else {
      place = free.back();
      free.pop_back();
    }
    CreateEnemy(enemy, places.GetPlaceForEnemy(place));
  }
}

void SpawingObjectsManagerForIsland::CreateEnemy(enemies::EnemyIndex& enemy, const engine::Object& place) {
  if (const auto* const made = _enemySpawing.Spawn(enemy, place)) enemy.UniqueUid = made->GetUid();
}

void SpawingObjectsManagerForIsland::Destroy() {
  _model = nullptr;
  _enemySpawing.RemoveAllEnemies();
}

void SpawingObjectsManagerForIsland::OnEnemyDestroy(enemies::IEnemyManager& enemy, bool isDespawned) {
  if (isDespawned || !_model) return;
  const auto dead = std::ranges::find(_model->Enemies, enemy.GetUid(), &enemies::EnemyIndex::UniqueUid);
  if (dead != _model->Enemies.end()) _model->Enemies.erase(dead);
}

void SpawingObjectsManagerForIsland::CreateTrash(const IslandModel& model, const EnvironmentModel& places) {
  const auto [trash, isNew] = _trashes.try_emplace(model.Id);
  if (!isNew) return;
  for (const TrashForIsland& piece : model.Trash) {
    engine::Object* const look =
        bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Trash, piece.Uid);
    if (!look) continue;
    engine::Object& made = engine::Copy(*look, &places.GetPlaceForTrash(piece.Place));
    Drop(made);
    trash->second.emplace_back(made);
  }
}

void SpawingObjectsManagerForIsland::DestroyTrash(const std::string& island) {
  const auto trash = _trashes.extract(island);
  if (!trash) return;
  for (const auto& piece : trash.mapped())
    if (piece) piece->Destroy();
}

void SpawingObjectsManagerForIsland::CreateAnimals(const glm::vec3& center) {
  for (int crabs = core::Range{1, 2}.Random(); crabs > 0; --crabs) _enemySpawing.CreateCrab(DryPlace(center));
}

}  // namespace game::world
