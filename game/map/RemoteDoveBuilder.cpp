#include "game/map/RemoteDoveBuilder.hpp"

#include <algorithm>
#include <glm/common.hpp>
#include <set>

#include "engine/base/Log.hpp"
#include "engine/navigation/NavMesh.hpp"
#include "engine/scene/World.hpp"
#include "game/bundles/Resources.hpp"
#include "game/core/Caster.hpp"
#include "game/player/Movement.hpp"
#include "game/stations/UIStationComponent.hpp"

namespace game::map {

using construction::Air, construction::ConstructionInstance, construction::Location, construction::Section;

namespace {

constexpr float kCell = 1.5f;  // metres across a floor
const std::vector<glm::ivec2> kSides = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}};

/// The location one cell beside the floor, which is two steps of the grid.
Location Beside(const Section& floor, const glm::ivec2& way) {
  return {floor.X + 2 * way.x, floor.Y + 2 * way.y, floor.Z};
}
glm::vec3 PlaceBeside(const Section& floor, const glm::ivec2& way, float metres) {
  return floor.Position + glm::vec3(way.x, 0, way.y) * metres;
}

/// Whether one can walk from `from` to `place`, around walls and furniture.
bool IsReached(const glm::vec3& place, const glm::vec3& from) {
  const auto& mesh = engine::NavMesh::Current();
  const auto way = mesh ? mesh->FindPath(from, place) : std::vector{place};
  return !way.empty() && glm::distance(way.back(), place) < 0.2f;
}

}  // namespace

engine::Routine RemoteDoveBuilder::Prepare(construction::BuilderJson layout) {
  std::set<std::string> kinds;
  for (const Section& section : layout.Sections)
    if (_constructions.Find(section.Element)) kinds.insert(section.Element);
  for (const std::string& kind : kinds) {
    _source.GetConstructionPrefab(kind);
    co_await engine::NextFrame();
  }
}

bool RemoteDoveBuilder::Create(const construction::BuilderJson& layout, const glm::vec3& position) {
  Destroy();
  _container = engine::Object::Make("RemoteDove");
  _container->SetPosition(position);
  _builder.Create(layout, *_container);
  for (ConstructionInstance* const instance : GetInstances()) Settle(*instance);
  if (!GetFloors().empty()) return true;
  Destroy();
  return false;
}

/// Prepares a construction for a strangers' dove: the player can't work at it, but can break it.
void RemoteDoveBuilder::Settle(ConstructionInstance& instance) {
  engine::Object& object = instance.Owner();
  if (auto* const station = object.Find<stations::UIStationComponent>()) station->Destroy();
  if (auto* const ladder = object.Find<player::LadderForBot>()) ladder->EnableNavMeshTrigger();
  if (instance.Element().ends_with("Doorway"))
    if (engine::Object* const door =
            bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Common, "Door"))
      engine::Instantiate(engine::Scenes::Services(), *door, &object);
  _liveBgManager.CreateBuilding(instance);
}

void RemoteDoveBuilder::Destroy() {
  _builder.Clear();
  if (_container) _container->Destroy();
  _container = nullptr;
}

construction::BuilderJson RemoteDoveBuilder::GetCurrentBuildings() const {
  construction::BuilderJson layout;
  for (const ConstructionInstance* const instance : GetInstances())
    layout.Sections.push_back(*instance->Section);
  return layout;
}

void RemoteDoveBuilder::CreateNavMesh() {
  constexpr float kHeight = 9, kCellSize = 0.15f, kRoom = 1.5f;  // `kRoom` fits below an upper floor
  glm::vec3 min(INFINITY), max(-INFINITY);
  for (const SectionRef& floor : GetFloors()) {
    min = glm::min(min, floor->Position);
    max = glm::max(max, floor->Position);
  }
  const glm::vec3 middle = (min + max) / 2.f, size = max - min;
  _buildNavMesh.EnableNavMesh({middle.x, 0, middle.z}, {size.x + kCell, kHeight, size.z + kCell}, kCellSize,
                              kRoom);
}

void RemoteDoveBuilder::EnableDoors(bool enable) {
  for (auto* const door : engine::World::FindAll<core::TriggerPlayerDetect>()) door->SetEnabled(enable);
}

void RemoteDoveBuilder::EnableTutorialDoors(const glm::vec3& player) {
  EnableDoors(false);
  const auto doors = engine::World::FindAll<core::TriggerPlayerDetect>();
  const auto nearest = std::ranges::min_element(doors, {}, [&](const core::TriggerPlayerDetect* door) {
    return glm::distance(door->Owner().Position(), player);
  });
  if (nearest != doors.end()) (*nearest)->SetEnabled(true);
}

auto RemoteDoveBuilder::GetFloors() const -> std::vector<SectionRef> {
  auto floors = _builder.Sections().GetSectionsByAir(Air::Ground);
  std::erase_if(floors, [this](const SectionRef& each) {
    return each->Z != 0 ||
           _constructions.Find(each->Element)->SectionType != construction::SectionType::Ground;
  });
  return floors;
}

/// Whether neither a floor nor a net lies beside the floor.
bool RemoteDoveBuilder::IsFree(const Section& floor, const glm::ivec2& way) const {
  const Location place = Beside(floor, way);
  return !_builder.Sections().Find({place, Air::Ground}) && !_builder.Sections().Find({place, Air::Center});
}

bool RemoteDoveBuilder::HasStation(const Section& floor, const glm::ivec2& way) const {
  return _builder.Sections().Find({Beside(floor, way), Air::Center}) != nullptr;
}

glm::vec3 RemoteDoveBuilder::GetCenter() const {
  glm::vec3 sum(0);
  const auto floors = GetFloors();
  for (const SectionRef& floor : floors) sum += floor->Position;
  return floors.empty() ? _container->Position() : sum / static_cast<float>(floors.size());
}

glm::vec3 RemoteDoveBuilder::GetPlaceWithoutSections() const {
  const auto floors = GetFloors();
  for (const bool isLoaded : {false, true})  // first beside floors on which nothing stands
    for (const SectionRef& floor : floors) {
      if (HasStation(*floor, {0, 0}) != isLoaded) continue;
      for (const int side : {1, -1})
        if (IsFree(*floor, {side, -1}) && IsFree(*floor, {side, 0}) && IsFree(*floor, {side, 1})) {
          const glm::vec3 place = PlaceBeside(*floor, {side, 0}, kCell);
          return {place.x, 0, place.z};
        }
    }
  engine::LogError("Странно, но найдено свободного места под лодку с игроком!!!");
  return floors.empty() ? _container->Position() : floors.front()->Position;
}

glm::vec3 RemoteDoveBuilder::GetFreeSectionFromCenter(const glm::vec3& expect) const {
  const auto floors = GetFloors();
  const auto isFree = [&](const SectionRef& floor) {
    return !HasStation(*floor, {0, 0}) && glm::distance(floor->Position, expect) > kCell * 1.5f;
  };
  const auto isBesideStation = [&](const SectionRef& floor) {
    for (int x = -1; x <= 1; ++x)
      for (int y = -1; y <= 1; ++y)
        if (HasStation(*floor, {x, y})) return isFree(floor);
    return false;
  };
  auto floor = std::ranges::find_if(floors, isBesideStation);
  if (floor == floors.end()) floor = std::ranges::find_if(floors, isFree);
  if (floor == floors.end()) floor = floors.begin();  // no floor is free
  return floor == floors.end() ? GetCenter() : (*floor)->Position;
}

PositionWithDirection RemoteDoveBuilder::GetSectionWithOutsideNearPosition(const glm::vec3& near) const {
  PositionWithDirection edge;
  std::pair nearest(true, INFINITY);  // floors that can be reached come before the others
  for (const SectionRef& floor : GetFloors()) {
    const auto side = std::ranges::find_if(kSides, [&](const auto& way) {
      const Location wall{floor->X + way.x, floor->Y + way.y, floor->Z};
      return IsFree(*floor, way) && !_builder.Sections().Find({wall, Air::Wall});
    });
    if (side == kSides.end()) continue;
    const bool isBlocked = HasStation(*floor, {0, 0}) || !IsReached(floor->Position, near);
    const std::pair distance(isBlocked, glm::distance(floor->Position, near));
    if (distance >= nearest) continue;
    nearest = distance;
    edge = {floor->Position, PlaceBeside(*floor, *side, 1)};
  }
  return edge;
}

}  // namespace game::map
