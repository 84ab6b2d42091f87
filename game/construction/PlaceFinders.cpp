#include "game/construction/PlaceFinders.hpp"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <limits>

namespace game::construction {
namespace {

using enum NewConstructionTypes;

constexpr float kNear = 0.1f;  // metres by which equal positions may differ, as stored ones are a little off

}  // namespace

std::optional<glm::vec3> AbstractFinder::FindFirst(const Points& points) const {
  const auto found =
      std::ranges::find_if(points, [this](const glm::vec3& point) { return _preview.CanPlaceAt(point); });
  return found == points.end() ? std::nullopt : std::optional(*found);
}

std::optional<glm::vec3> AbstractFinder::FindNearest(Points points, const glm::vec3& aim) const {
  std::ranges::stable_sort(points, {}, [&](const glm::vec3& point) { return glm::distance(point, aim); });
  return FindFirst(points);
}

glm::vec3 AbstractFinder::GetFeet() const {
  const std::optional<View> view = _caster.GetView();
  return view ? _caster.Feet(view->Eyes) : glm::vec3(0);
}

std::optional<glm::vec3> NewBuildFindPositionForFloor::Find() {
  const auto ahead = FindFrom(_preview.GetTargetPosition());
  return ahead ? ahead : FindFrom(GetFeet());
}

std::optional<glm::vec3> NewBuildFindPositionForFloor::FindFrom(const glm::vec3& aim) const {
  const glm::vec3 feet = GetFeet();
  std::vector<std::pair<float, glm::vec3>> cells;
  for (const float height : {aim.y, aim.y + _settings.Height})
    for (const auto& [cell, isWithin] : GetCells(height)) {
      const int others = (isWithin ? 0 : 1) + (height > aim.y ? 1 : 0);
      // Of cells that are equally near to the aim, the cell nearer to the player comes first.
      const float way = glm::distance(cell, aim) + 0.01f * glm::distance(cell, feet);
      cells.emplace_back(way + static_cast<float>(others) * _settings.Grid, cell);
    }
  std::ranges::stable_sort(cells, {}, [](const auto& each) { return each.first; });
  Points points;
  for (const auto& each : cells) points.push_back(each.second);
  return FindFirst(points);
}

auto NewBuildFindPositionForFloor::GetCells(float height) const -> std::vector<Cell> {
  glm::vec3 least(std::numeric_limits<float>::max()), most = -least;
  for (const NewBuildRecord& floor : _data.GetAllType(_settings.FloorGroup)) {
    const float above = height - floor->Position.y;
    if (std::abs(above) > kNear && std::abs(above - _settings.Height) > kNear) continue;
    least = glm::min(least, floor->Position);
    most = glm::max(most, floor->Position);
  }
  const float grid = _settings.Grid;
  std::vector<Cell> cells;
  for (float x = least.x - grid; x < most.x + grid + kNear; x += grid)
    for (float z = least.z - grid; z < most.z + grid + kNear; z += grid) {
      const bool isWithin =
          x > least.x - kNear && x < most.x + kNear && z > least.z - kNear && z < most.z + kNear;
      cells.push_back({{x, height, z}, isWithin});
    }
  return cells;
}

std::optional<glm::vec3> NewBuildFindPositionForOrdinary::Find() {
  const glm::vec3 aim = _preview.GetTargetPosition(), feet = GetFeet();
  if (_preview.CanPlaceAt(aim)) return aim;
  Points middles, between;
  for (const NewBuildRecord& floor : _data.GetAllType({Floor})) {
    if (std::abs(floor->Position.y - feet.y) > kNear) continue;
    if (glm::distance(floor->Position, feet) > _settings.Grid) middles.push_back(floor->Position);
    for (const float x : {-0.25f, 0.f, 0.25f, 0.5f})
      for (const float z : {-0.25f, 0.f, 0.25f, 0.5f})
        between.push_back(floor->Position + glm::vec3(x, 0, z) * _settings.Grid);
  }
  const auto middle = FindNearest(middles, aim);
  return middle ? middle : FindNearest(between, aim);  // between other things, where they leave room
}

std::optional<glm::vec3> NewBuildFindPositionForPillar::Find() {
  const glm::vec3 aim = _preview.GetTargetPosition();
  if (_preview.CanPlaceAt(aim)) return aim;
  // The places around the pillar that stands at `aim`, clockwise from the place ahead of it.
  Points around;
  for (const glm::vec2& way : {glm::vec2(0, 1), {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}})
    around.push_back(aim + glm::vec3(way.x, 0, way.y) * _settings.Grid);
  const auto next = FindFirst(around);
  return next ? next : FindNearest(_helper.GetBuilderForPillar().Points(), aim);
}

std::optional<glm::vec3> NewBuildFindPositionForWall::Find() {
  const glm::vec3 aim = _preview.GetTargetPosition();
  const auto next = FindInLine(aim);
  return next ? next : FindInPoints(aim);
}

/// The next place in a row of walls: the place at which the player aims, or a place beside the wall that
/// stands there already.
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

/// Prefers places on the outer sides of the dove.
std::optional<glm::vec3> NewBuildFindPositionForWall::FindInPoints(const glm::vec3& aim) const {
  Points outer = _helper.GetBuilderForWall().Points();
  const auto others =
      std::ranges::stable_partition(outer, [this](const glm::vec3& point) { return !IsInside(point); });
  const Points inner(others.begin(), others.end());
  outer.erase(others.begin(), others.end());
  const auto found = FindNearest(outer, aim);
  return found ? found : FindNearest(inner, aim);
}

std::optional<glm::vec3> NewBuildFindPositionForWallDecor::Find() {
  const glm::vec3 aim = _preview.GetTargetPosition();
  return FindNearest(_helper.GetBuilderForDecorWall().Points(), aim);
}

}  // namespace game::construction
