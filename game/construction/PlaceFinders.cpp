#include "game/construction/PlaceFinders.hpp"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "game/core/MathUtils.hpp"

namespace game::construction {
namespace {

using core::MathUtils;
using enum NewConstructionTypes;

constexpr float kSameHeight = 0.1f;

std::vector<glm::vec3> PositionsOf(const NewBuildRecords& records) {
  std::vector<glm::vec3> positions;
  for (const NewBuildRecord& each : records) positions.push_back(each->Position);
  return positions;
}

}  // namespace

glm::vec3 AbstractFinder::GetCamera() const {
  const engine::Camera* const camera = _caster.GetCamera();
  return camera ? camera->Owner().Position() : glm::vec3(0);
}

glm::vec3 AbstractFinder::GetAim(const NewConstructionsValue& construction) const {
  return ToGrid(_caster.Cast().value_or(GetCamera()), construction);
}

std::optional<glm::vec3> AbstractFinder::FindFirst(const Points& points) const {
  const auto found =
      std::ranges::find_if(points, [this](const glm::vec3& point) { return _preview.Suits(point); });
  return found == points.end() ? std::nullopt : std::optional(*found);
}

std::optional<glm::vec3> AbstractFinder::FindNearest(Points points, const glm::vec3& aim) const {
  std::ranges::stable_sort(points, {}, [&](const glm::vec3& point) { return glm::distance(point, aim); });
  return FindFirst(points);
}

auto AbstractFinder::GetFloorsAround() const -> Points {
  Points floors = PositionsOf(_data.GetAllType({Floor}));
  std::erase_if(floors, [&, feet = _caster.Feet(GetCamera())](const glm::vec3& floor) {
    return std::abs(floor.y - feet.y) > kSameHeight || glm::distance(floor, feet) < _settings.Grid;
  });
  return floors;
}

std::optional<glm::vec3> NewBuildFindPositionForFloor::Find(const NewConstructionsValue& construction) {
  const auto ahead = FindFrom(_caster.Cast().value_or(_caster.GetPlayerPosition()), construction);
  return ahead ? ahead : FindFrom(_caster.GetPlayerPosition(), construction);
}

std::optional<glm::vec3> NewBuildFindPositionForFloor::FindFrom(
    const glm::vec3& start, const NewConstructionsValue& construction) const {
  const glm::vec3 aim = ToGrid(_caster.Floor(start, construction.Size), construction),
                  above = aim + glm::vec3(0, _settings.Height, 0);
  if (const auto within = FindNearest(GetSquares(aim, 0, construction), aim)) return within;
  if (const auto beside = FindNearest(GetSquares(aim, 1, construction), aim)) return beside;
  return FindNearest(GetSquares(above, 1, construction), above);
}

auto NewBuildFindPositionForFloor::GetSquares(glm::vec3 position, int addSize,
                                              const NewConstructionsValue& construction) const -> Points {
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
  return _preview.Suits(aim) ? aim : FindNearest(GetFloorsAround(), aim);
}

std::optional<glm::vec3> NewBuildFindPositionForPillar::Find(const NewConstructionsValue& construction) {
  const glm::vec3 aim = GetAim(construction);
  if (_preview.Suits(aim)) return aim;
  // Around the one that stands there, from ahead to the right and on.
  Points around;
  for (const glm::vec2& way : {glm::vec2(0, 1), {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}})
    around.push_back(aim + glm::vec3(way.x, 0, way.y) * _settings.Grid);
  const auto next = FindFirst(around);
  return next ? next : FindNearest(_helper.GetBuilderForPillar().Points(), aim);
}

std::optional<glm::vec3> NewBuildFindPositionForWall::Find(const NewConstructionsValue& construction) {
  const glm::vec3 aim = GetAim(construction);
  const auto next = FindInLine(aim);
  return next ? next : FindInPoints(aim);
}

/// Whoever aims beside a wall goes on with it, and whoever has just built one, too.
std::optional<glm::vec3> NewBuildFindPositionForWall::FindInLine(const glm::vec3& aim) const {
  const float grid = _settings.Grid, angle = _helper.GetBuilderForWall().AngleAt(aim);
  const glm::vec3 along = angle == 90 ? glm::vec3(grid, 0, 0) : glm::vec3(0, 0, grid);
  Points beside{aim + along, aim - along};
  if (!HasWall(aim)) {
    const bool goesOn =
        std::ranges::any_of(beside, [this](const glm::vec3& point) { return HasWall(point); });
    return goesOn ? FindFirst({aim}) : std::nullopt;
  }
  std::erase_if(beside, [&](const glm::vec3& point) { return IsInside(point) != IsInside(aim); });
  return FindFirst(beside);
}

bool NewBuildFindPositionForWall::IsInside(const glm::vec3& point) const {
  const float half = _settings.Grid / 2;
  return std::ranges::any_of(std::initializer_list<glm::vec3>{{half, 0, 0}, {0, 0, half}},
                             [&](const glm::vec3& way) {
                               return _data.Check(point + way, {Floor}) && _data.Check(point - way, {Floor});
                             });
}

/// Rather an outer side of the dove.
std::optional<glm::vec3> NewBuildFindPositionForWall::FindInPoints(const glm::vec3& aim) const {
  Points outer = _helper.GetBuilderForWall().Points();
  const auto others =
      std::ranges::stable_partition(outer, [this](const glm::vec3& point) { return !IsInside(point); });
  const Points inner(others.begin(), others.end());
  outer.erase(others.begin(), others.end());
  const auto found = FindNearest(outer, aim);
  return found ? found : FindNearest(inner, aim);
}

std::optional<glm::vec3> NewBuildFindPositionForWallDecor::Find(const NewConstructionsValue& construction) {
  const glm::vec3 nearest = ToGrid(GetCamera(), construction);
  return FindNearest(_helper.GetBuilderForDecorWall().Points(), nearest);
}

}  // namespace game::construction
