#include "game/construction/PlaceFinders.hpp"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/physics/Physics.hpp"
#include "game/core/MathUtils.hpp"

namespace game::construction {
namespace {

using core::MathUtils;
using enum NewConstructionTypes;
using Points = std::vector<glm::vec3>;

constexpr float kSameHeight = 0.1f;

Points PositionsOf(const NewBuildRecords& records) {
  Points positions;
  for (const NewBuildRecord& each : records) positions.push_back(each->Position);
  return positions;
}

void SortByDistance(Points& points, const glm::vec3& from) {
  std::stable_sort(points.begin(), points.end(), [&](const glm::vec3& a, const glm::vec3& b) {
    return glm::distance(a, from) < glm::distance(b, from);
  });
}

template <class Test>
std::optional<glm::vec3> FindFirst(const Points& points, Test test) {
  const auto found = std::find_if(points.begin(), points.end(), test);
  return found == points.end() ? std::nullopt : std::optional(*found);
}

}  // namespace

glm::vec3 AbstractFinder::GetCamera() const {
  const engine::Camera* const camera = _caster.GetCamera();
  return camera ? camera->Owner().Position() : glm::vec3(0);
}

glm::vec3 AbstractFinder::GetAim(const NewConstructionsValue& construction) const {
  return ToGrid(_caster.Cast().value_or(GetCamera()), construction);
}

bool AbstractFinder::IsSeen(const glm::vec3& point) const {
  const glm::vec3 eyes = GetCamera(), way = point - eyes;
  return !engine::physics::Cast({eyes, way}, glm::length(way), engine::LayerMask{_settings.LayerForWall},
                                engine::physics::Triggers::Ignore);
}

bool AbstractFinder::IsInReach(const glm::vec3& point) const {
  return glm::distance(point, GetCamera()) <= static_cast<float>(_settings.MaxDistanceForBuild);
}

Points AbstractFinder::GetFloorsAround(const glm::vec3& aim) const {
  Points floors = PositionsOf(_data.GetAllType({Floor}));
  std::erase_if(floors, [&, camera = GetCamera()](const glm::vec3& floor) {
    return glm::distance(glm::vec2(floor.x, floor.z), glm::vec2(camera.x, camera.z)) < _settings.Grid;
  });
  SortByDistance(floors, aim);
  return floors;
}

std::optional<glm::vec3> NewBuildFindPositionForFloor::Find(const NewConstructionsValue& construction) {
  const auto ahead = FindFrom(_caster.Cast().value_or(_caster.GetPlayerPosition()), construction);
  return ahead ? ahead : FindFrom(_caster.GetPlayerPosition(), construction);
}

std::optional<glm::vec3> NewBuildFindPositionForFloor::FindFrom(const glm::vec3& start,
                                                                const NewConstructionsValue& construction) {
  glm::vec3 aim = ToGrid(_caster.Floor(start, construction.Size), construction);
  Points cells;
  const auto search = [&](int addSize, bool isFarToo) {
    cells = GetSquares(aim, addSize, construction);
    std::erase_if(cells, [&](const glm::vec3& cell) {
      return !(isFarToo || IsInReach(cell)) || !CheckPlace(cell, construction);
    });
    return !cells.empty();
  };
  if (!search(0, false) && !search(1, false) && !search(1, true)) {
    aim.y += _settings.Height;
    if (!search(1, true)) return std::nullopt;
  }
  SortByDistance(cells, aim);
  const float near = glm::distance(cells.front(), aim) + _settings.Grid;
  const auto seen = FindFirst(
      cells, [&](const glm::vec3& cell) { return glm::distance(cell, aim) <= near && IsSeen(cell); });
  return seen ? seen : cells.front();
}

Points NewBuildFindPositionForFloor::GetSquares(glm::vec3 position, int addSize,
                                                const NewConstructionsValue& construction) const {
  const Points all = PositionsOf(_data.GetAllType({Floor, InWater}));
  Points storey;
  for (int higher = 0; higher < 3 && storey.empty(); ++higher) {
    if (higher) position.y += _settings.Height;
    std::copy_if(all.begin(), all.end(), std::back_inserter(storey),
                 [&](const glm::vec3& floor) { return std::abs(floor.y - position.y) < kSameHeight; });
  }
  if (storey.empty()) return {};

  glm::vec3 least = storey[0], most = storey[0];
  for (const glm::vec3& floor : storey) {
    least = glm::min(least, floor);
    most = glm::max(most, floor);
  }
  const float grid = _settings.Grid;
  const glm::vec3 wider(grid * static_cast<float>(addSize), 0, grid * static_cast<float>(addSize));
  const glm::vec3 first = least - wider, cells = (most - least + wider * 2.f) / grid + 1.f;
  Points free;
  for (int x = 0; static_cast<float>(x) < cells.x; ++x)
    for (int z = 0; static_cast<float>(z) < cells.z; ++z) {
      const glm::vec3 cell(first.x + static_cast<float>(x) * grid, position.y,
                           first.z + static_cast<float>(z) * grid);
      if (!_data.IsDataCollide(construction.Size, cell, {Floor})) free.push_back(cell);
    }
  return free;
}

std::optional<glm::vec3> NewBuildFindPositionForOrdinary::Find(const NewConstructionsValue& construction) {
  const glm::vec3 aim = GetAim(construction);
  if (CheckPlace(aim, construction) &&
      !_data.IsDataCollide(construction.Size, aim, {Ordinary, Wall, Pillar, BigLadder}))
    return aim;
  Points floors = GetFloorsAround(aim);
  for (glm::vec3& floor : floors) floor = ToGrid(floor, construction);
  return FindFirst(floors, [this](const glm::vec3& point) { return IsFree(point); });
}

bool NewBuildFindPositionForOrdinary::IsFree(const glm::vec3& point) const {
  const float half = _settings.Grid / 2;
  const NewBuildRecords taken = _data.GetAllType(_settings.OrdinaryGroup);
  return std::none_of(taken.begin(), taken.end(), [&](const NewBuildRecord& each) {
    const glm::vec3 apart = glm::abs(each->Position - point);
    return apart.y <= 1 && apart.x < half && apart.z < half;
  });
}

std::optional<glm::vec3> NewBuildFindPositionForPillar::Find(const NewConstructionsValue& construction) {
  glm::vec3 aim = GetAim(construction);
  if (CheckPlace(aim, construction)) return aim;
  const Points& points = _helper.GetBuilderForPillar().Points();
  const auto isTaken = [this](const glm::vec3& point) { return _data.Check(point, {Pillar}); };
  const float grid = _settings.Grid;

  Points near = points;
  std::erase_if(near, [&](const glm::vec3& point) {
    return std::abs(point.y - aim.y) >= kSameHeight || glm::distance(point, aim) > grid;
  });
  SortByDistance(near, aim);
  if (const auto occupied = FindFirst(near, isTaken)) {
    // Around the one that stands there, from ahead to the right and on.
    for (const glm::vec2& way :
         {glm::vec2(0, 1), {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}}) {
      const glm::vec3 point = *occupied + glm::vec3(way.x, 0, way.y) * grid;
      const bool isCorner = std::any_of(points.begin(), points.end(), [&](const glm::vec3& each) {
        return MathUtils::IsNear(each.x, point.x) && MathUtils::IsNear(each.z, point.z);
      });
      if (isCorner && !isTaken(point)) return point;
    }
    aim = glm::vec3(0);
  }
  Points all = points;
  SortByDistance(all, aim);
  return FindFirst(all, [&](const glm::vec3& point) { return !isTaken(point); });
}

std::optional<glm::vec3> NewBuildFindPositionForWall::Find(const NewConstructionsValue& construction) {
  const glm::vec3 aim = GetAim(construction);
  if (const auto point = FindInLine(aim, construction)) return point;
  if (const auto point = FindInPoints(aim)) return point;
  const auto beside = FindInAll(aim, Floor, construction);
  return beside ? beside : FindInAll(aim, FloorHalf, construction);
}

/// Whoever aims beside a wall goes on with it, and whoever has just built one inside the house, too.
std::optional<glm::vec3> NewBuildFindPositionForWall::FindInLine(
    const glm::vec3& aim, const NewConstructionsValue& construction) const {
  const float grid = _settings.Grid;
  const glm::vec3 along =
      IsBetweenFloors(aim, {grid / 2, 0, 0}) ? glm::vec3(0, 0, grid) : glm::vec3(grid, 0, 0);
  const Points beside{aim + along, aim - along};
  const auto hasWall = [this](const glm::vec3& point) { return _data.Check(point, {Wall}); };
  if (!hasWall(aim))
    return FindFirst(beside, hasWall) && CheckPlace(aim, construction) ? std::optional(aim) : std::nullopt;
  return FindFirst(beside, [&](const glm::vec3& point) {
    return IsInside(point) && !hasWall(point) && CheckPlace(point, construction);
  });
}

bool NewBuildFindPositionForWall::IsBetweenFloors(const glm::vec3& point, const glm::vec3& way) const {
  return _data.Check(point + way, {Floor}) && _data.Check(point - way, {Floor});
}

bool NewBuildFindPositionForWall::IsInside(const glm::vec3& point) const {
  const float half = _settings.Grid / 2;
  return IsBetweenFloors(point, {half, 0, 0}) || IsBetweenFloors(point, {0, 0, half});
}

/// An outer side of the dove without a wall.
std::optional<glm::vec3> NewBuildFindPositionForWall::FindInPoints(const glm::vec3& aim) const {
  const NewBuildHelperForWall& helper = _helper.GetBuilderForWall();
  Points all = helper.NormalPoints();
  all.insert(all.end(), helper.RotatedPoints().begin(), helper.RotatedPoints().end());
  const auto isOuterSide = [this](const glm::vec3& point) {
    return !IsInside(point) && !_data.Check(point, {Wall});
  };
  Points level = all;
  std::erase_if(level, [&](const glm::vec3& point) { return !MathUtils::IsNear(point.y, aim.y); });
  SortByDistance(level, aim);
  if (const auto point = FindFirst(level, isOuterSide)) return point;
  SortByDistance(all, glm::vec3(0));
  return FindFirst(all, isOuterSide);
}

std::optional<glm::vec3> NewBuildFindPositionForWall::FindInAll(
    const glm::vec3& aim, NewConstructionTypes type, const NewConstructionsValue& construction) const {
  Points floors = PositionsOf(_data.GetAllType({type}));
  std::erase_if(floors, [&](const glm::vec3& floor) { return glm::distance(floor, aim) <= 1.5f; });
  SortByDistance(floors, aim);
  std::stable_sort(floors.begin(), floors.end(), [&](const glm::vec3& a, const glm::vec3& b) {
    return glm::dot(a, aim) > glm::dot(b, aim);
  });
  for (glm::vec3& floor : floors) floor = ToGrid(floor, construction);
  return FindFirst(floors, [&](const glm::vec3& point) { return CheckPlace(point, construction); });
}

std::optional<glm::vec3> NewBuildFindPositionForWallDecor::Find(const NewConstructionsValue& construction) {
  const glm::vec3 point = ToGrid(GetCamera(), construction);
  return CheckPlace(GetCamera(), construction) ? std::optional(point) : std::nullopt;
}

std::optional<glm::vec3> NewBuildFinderForBigLadder::Find(const NewConstructionsValue& construction) {
  const glm::vec3 aim = GetAim(construction);
  if (CheckPlace(aim, construction)) return aim;
  return FindFirst(GetFloorsAround(aim), [&](const glm::vec3& floor) {
    return CheckPlace(ToGrid(floor, construction), construction);
  });
}

}  // namespace game::construction
