#include "game/enemies/BuildAStarNavMesh.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "engine/storage/Files.hpp"
#include "game/player/Movement.hpp"
#include "game/world/Doors.hpp"

namespace game::enemies {

COMPONENT(CreateNavMesh)

void BuildAStarNavMesh::EnableNavMesh(const glm::vec3& center, const glm::vec3& size, float cellSize,
                                      float height) {
  constexpr float kSea = -0.42f, kWade = 0.35f;
  constexpr float kHalfFloor = 0.75f;
  engine::Box box{center, size / 2.f + glm::vec3(kHalfFloor, 0, kHalfFloor)};
  if (box.Min().y < kSea && box.Max().y > kSea) {  // not in bunkers, which lie high above the sea
    const float low = kSea - kWade, high = box.Max().y;
    box = {{center.x, (low + high) / 2, center.z}, {box.half.x, (high - low) / 2, box.half.z}};
  }
  _ground = {box, cellSize, height};
  _outside.reset();
  engine::NavMesh::SetCurrent(nullptr);
  Rescan();
}

void BuildAStarNavMesh::Rescan() {
  _taking.Stop();
  if (_ground.Box) _taking = _routineHost.StartRoutine(Build(*_ground.Box, _ground.CellSize, _ground.Height));
}

void BuildAStarNavMesh::EnterRoom(const glm::vec3& center, const glm::vec3& size) {
  const Outside outside{_ground, engine::NavMesh::Current()};
  EnableNavMesh(center, size);
  _outside = outside;
}

void BuildAStarNavMesh::LeaveRoom() {
  const auto outside = std::exchange(_outside, std::nullopt);
  if (!outside) return;
  _taking.Stop();
  _ground = outside->Seen;
  engine::NavMesh::SetCurrent(outside->Mesh);
  if (!outside->Mesh) Rescan();
}

engine::Routine BuildAStarNavMesh::Build(engine::Box box, float cellSize, float height) {
  co_await engine::NextFrame{};  // all objects of the place are there by the next frame
  engine::NavMeshSettings settings{.CellSize = cellSize, .AgentRadius = cellSize * 2, .AgentHeight = height};
  settings.Layers = engine::LayerMask(~engine::LayerMask{"Player", "Enemy", "Water"}.bits);
  auto mesh = engine::NavMesh::BuildAsync(box, settings);
  // The wait grows with the area, but is the same on every machine.
  co_await engine::Seconds{0.5 + box.half.x * box.half.z / 5000};
  engine::NavMesh::SetCurrent(mesh.get());
  AddLadders();
  AddDoors();
  const glm::vec3& place = box.center;
  if (engine::NavMesh::Current()->IsEmpty())
    engine::LogWarning(engine::Format("nobody can walk around {0} {1} {2}", place.x, place.y, place.z));
}

void BuildAStarNavMesh::AddLadders() {
  constexpr glm::vec3 kFoot(-0.75f, 0.1f, 0), kTop(0.75f, 2, 0);  // beside a ladder of one storey
  engine::NavMesh& mesh = *engine::NavMesh::Current();
  for (const auto* const ladder : engine::World::FindAll<player::LadderForBot>()) {
    const engine::Object& object = ladder->Owner();
    if (!mesh.Covers(object.Position())) continue;
    // The floor above may lie on either side of the ladder.
    const glm::vec3 side(mesh.Nearest(object.ToWorld(kTop), 0.6f) ? 1 : -1, 1, 1);
    mesh.AddLink(object.ToWorld(kFoot * side), object.ToWorld(kTop * side));
  }
}

/// Links the ground on both sides of each door, because doors open for enemies, too.
void BuildAStarNavMesh::AddDoors() {
  constexpr glm::vec3 kBefore(-0.7f, 0.1f, 0.42f), kBehind(0.7f, 0.1f, 0.42f);  // from the door's hinge
  engine::NavMesh& mesh = *engine::NavMesh::Current();
  for (const auto* const door : engine::World::FindAll<world::DoorController>())
    if (mesh.Covers(door->Owner().Position())) mesh.AddLink(door->Beside(kBefore), door->Beside(kBehind));
}

void BuildAStarNavMesh::LoadNav(const std::string& name, const std::function<void(bool)>& onEnd) {
  const engine::Path file = engine::files::Authored("walks/" + name + ".json");
  const auto mesh = engine::files::Exists(file) ? engine::NavMesh::Load(file.string()) : nullptr;
  if (mesh) {
    _taking.Stop();
    _ground.Box.reset();
    _outside.reset();
    engine::NavMesh::SetCurrent(mesh);
  }
  if (onEnd) onEnd(mesh != nullptr);
}

}  // namespace game::enemies
