#include "game/enemies/BoardingMap.hpp"

#include <algorithm>
#include <set>

#include "engine/base/Numbers.hpp"
#include "game/enemies/MapHelper.hpp"

namespace game::enemies {
namespace {

using construction::NewBuildFullValue;

constexpr int kGoal = 1;

glm::vec3 Along(const glm::ivec2& way) { return glm::vec3(way.x, 0, way.y); }

}  // namespace

BoardingMap::BoardingMap(const construction::NewBuildProxyHelper& dove) {
  Pieces floors = dove.GetWater();
  std::erase_if(floors, [](const auto& floor) { return !MapHelper::IsAtWater(floor.Value->Position); });
  if (floors.empty()) return;
  glm::vec3 low = floors.front().Value->Position, high = low;
  for (const NewBuildFullValue& floor : floors) {
    low = glm::min(low, floor.Value->Position);
    high = glm::max(high, floor.Value->Position);
  }
  const float grid = MapHelper::GridSize;
  _origin = glm::vec3(low.x - grid, 0, low.z - grid);
  _cells.Size = CellOf(high) + 2;
  _cells.Values.resize(_cells.Size.x * _cells.Size.y);
  for (const NewBuildFullValue& floor : floors)
    _cells.Values[_cells.Index(CellOf(floor.Value->Position))] = Cells::kBlocked;
  AddSides(dove, floors);
}

void BoardingMap::AddSides(const construction::NewBuildProxyHelper& dove, const Pieces& floors) {
  constexpr float kBeside = 0.3f;  // metres between an edge and the wall on it
  std::set<int> free;
  for (const NewBuildFullValue& floor : dove.GetFreeWaterConstructions())
    free.insert(floor.Value->InstanceId);
  Pieces walls;
  for (const NewBuildFullValue& each : dove.GetAll())
    if (each.Type == construction::NewConstructionTypes::Wall && MapHelper::IsAtWater(each.Value->Position))
      walls.push_back(each);
  for (const NewBuildFullValue& floor : floors)
    for (const glm::ivec2& way : {glm::ivec2(1, 0), {-1, 0}, {0, 1}, {0, -1}}) {
      const glm::vec3& middle = floor.Value->Position;
      if (IsFloor(CellOf(middle) + way)) continue;
      const glm::vec3 edge = middle + Along(way) * (MapHelper::GridSize / 2);
      Side side{floor, way, free.contains(floor.Value->InstanceId) ? Access::Free : Access::Taken, {}};
      std::ranges::copy_if(walls, std::back_inserter(side.Outer), [&](const NewBuildFullValue& wall) {
        return glm::distance(wall.Value->Position, edge) < kBeside;
      });
      if (side.Outer.empty())
        side.Outer = {floor};
      else
        side.Kind = Access::Walled;
      _sides.push_back(std::move(side));
    }
}

void BoardingMap::KeepWeak(const construction::NewBuildProxyHelper& dove) {
  std::erase_if(_sides, [&](const Side& side) {
    return std::ranges::none_of(side.Outer, [&](const NewBuildFullValue& piece) {
      return dove.IsCanDestroy(piece.Value->InstanceId);
    });
  });
}

void BoardingMap::KeepNear(const glm::vec3& prey) {
  constexpr float kReach = 1.5f;
  const auto distanceOf = [&](const Side& side) {
    const glm::vec3& floor = side.Floor.Value->Position;
    const glm::vec3 edge = floor + Along(side.Way) * (MapHelper::GridSize / 2);
    return side.Kind == Access::Walled ? INFINITY : glm::distance(edge, {prey.x, floor.y, prey.z});
  };
  float nearest = INFINITY;
  for (const Side& side : _sides) nearest = std::min(nearest, distanceOf(side));
  std::erase_if(_sides, [&](const Side& side) { return distanceOf(side) > std::max(nearest, kReach); });
}

glm::ivec2 BoardingMap::CellOf(const glm::vec3& place) const {
  const glm::vec3 cell = (place - _origin) / float(MapHelper::GridSize);
  return {static_cast<int>(engine::Round(cell.x)), static_cast<int>(engine::Round(cell.z))};
}

glm::vec3 BoardingMap::MiddleOf(const glm::ivec2& cell) const {
  return _origin + Along(cell) * float(MapHelper::GridSize);
}

bool BoardingMap::IsFloor(const glm::ivec2& cell) const {
  return _cells.Has(cell) && _cells.Values[_cells.Index(cell)] == Cells::kBlocked;
}

/// Whether only water lies on the straight line between the two points.
bool BoardingMap::IsOpen(const glm::vec3& from, const glm::vec3& to) const {
  constexpr float kStep = 0.3f;
  const int steps = static_cast<int>(glm::distance(from, to) / kStep) + 1;
  for (int step = 1; step <= steps; ++step)
    if (IsFloor(CellOf(glm::mix(from, to, float(step) / float(steps))))) return false;
  return true;
}

/// The cell of water nearest to the swimmer.
glm::ivec2 BoardingMap::FindStart(const glm::vec3& swimmer) const {
  glm::ivec2 start(0);
  float nearest = INFINITY;
  for (int y = 0; y < _cells.Size.y; ++y)
    for (int x = 0; x < _cells.Size.x; ++x) {
      const float far = glm::distance(MiddleOf({x, y}), swimmer);
      if (IsFloor({x, y}) || far >= nearest) continue;
      start = {x, y};
      nearest = far;
    }
  return start;
}

CellPath BoardingMap::FindPath(const glm::ivec2& start, Access worst) const {
  Cells cells = _cells;
  for (const Side& side : _sides)
    if (side.Kind <= worst) cells.Values[cells.Index(CellOf(side.Floor.Value->Position) + side.Way)] = kGoal;
  return Deikstra::FindClosest(cells, start, kGoal);
}

std::optional<BoardingPlace> BoardingMap::FindPlace(const glm::vec3& swimmer) const {
  constexpr size_t kDetour = 1;  // cells
  if (_sides.empty()) return std::nullopt;
  const glm::vec3 place(swimmer.x, 0, swimmer.z);
  const glm::ivec2 start = FindStart(place);
  const CellPath free = FindPath(start, Access::Free), open = FindPath(start, Access::Taken);
  if (!free.empty() && free.size() <= open.size() + kDetour) return Choose(place, free, Access::Free);
  if (!open.empty()) return Choose(place, open, Access::Taken);
  const CellPath any = FindPath(start, Access::Walled);
  return any.empty() ? std::nullopt : std::optional(Choose(place, any, Access::Walled));
}

/// The nearest of the sides at the end of the path.
BoardingPlace BoardingMap::Choose(const glm::vec3& swimmer, const CellPath& path, Access worst) const {
  constexpr float kBeside = 0.25f;
  const float half = MapHelper::GridSize / 2;
  BoardingPlace best;
  float nearest = INFINITY;
  for (const Side& side : _sides) {
    const glm::vec3 floor = side.Floor.Value->Position, middle(floor.x, 0, floor.z);
    if (side.Kind > worst || CellOf(middle) + side.Way != path.back()) continue;
    const glm::vec3 out = Along(side.Way), along(out.z, 0, out.x);
    const float aside = std::clamp(glm::dot(swimmer - middle, along), -half, half);
    const glm::vec3 place = middle + out * (half + kBeside) + along * aside;
    if (glm::distance(place, swimmer) >= nearest) continue;
    nearest = glm::distance(place, swimmer);
    best = {.Floor = side.Floor,
            .Place = place,
            .Course = place,
            .IsWalled = side.Kind == Access::Walled,
            .Outer = side.Outer};
  }
  for (auto cell = path.rbegin(); cell != path.rend() && !IsOpen(swimmer, best.Course); ++cell)
    best.Course = MiddleOf(*cell);
  return best;
}

}  // namespace game::enemies
