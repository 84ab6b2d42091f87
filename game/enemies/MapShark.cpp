#include "game/enemies/MapShark.hpp"

#include <algorithm>
#include <cstdlib>
#include <glm/common.hpp>
#include <utility>

#include "engine/base/Numbers.hpp"
#include "game/enemies/MapHelper.hpp"

namespace game::enemies {
namespace {

using construction::NewBuildFullValue;
using construction::NewConstructionTypes;

bool IsUpright(const NewBuildFullValue& building) {
  return building.Type == NewConstructionTypes::Wall || building.Type == NewConstructionTypes::Pillar;
}

glm::ivec2 CellOf(const glm::vec3& place) {
  constexpr float kToFarther = 0.001f;  // a point between two cells belongs to the cell with the higher index
  const auto cell = [&](float value) {
    return static_cast<int>(engine::Round(value / MapHelper::GridSize + kToFarther));
  };
  return {cell(place.x), cell(place.z)};
}

}  // namespace

MapShark::MapShark(const std::vector<BuildingPriority>& priorities,
                   construction::NewBuildProxyHelper& builder)
    : _lastPriority(static_cast<int>(priorities.size())) {
  const construction::NewBuildings buildings = builder.GetAll();
  Measure(buildings);
  std::map<std::string, int> counts;
  for (const NewBuildFullValue& building : buildings) ++counts[building.Value->Uid];
  const auto mark = [&](const NewBuildFullValue& building) {
    const std::string& uid = building.Value->Uid;
    const auto row = std::ranges::find(priorities, uid, &BuildingPriority::Uid);
    const bool isTarget = row != priorities.end() && row->MinSafetyCount < counts[uid];
    Mark(building, isTarget ? row->Priority : Cells::kBlocked,
         builder.IsCanDestroy(building.Value->InstanceId));
  };
  for (const bool isUpright : {false, true})  // floors come before the walls and pillars on them
    for (const NewBuildFullValue& building : buildings)
      if (IsUpright(building) == isUpright) mark(building);
}

void MapShark::Measure(const construction::NewBuildings& buildings) {
  std::optional<glm::ivec2> low, high;
  for (const NewBuildFullValue& building : buildings) {
    if (building.Value->Position.y > 0) continue;
    const glm::ivec2 cell = CellOf(building.Value->Position);
    low = glm::min(low.value_or(cell), cell);
    high = glm::max(high.value_or(cell), cell);
  }
  if (!low) return;
  _origin = *low - 1;
  _cells.Size = *high - *low + 3;
  _cells.Values.resize(_cells.Size.x * _cells.Size.y);
}

void MapShark::Mark(const NewBuildFullValue& building, int priority, bool canDestroy) {
  const glm::vec3& place = building.Value->Position;
  const glm::ivec2 cell = CellOf(place) - _origin;
  if (!MapHelper::IsAtWater(place) || !_cells.Has(cell)) return;
  int& known = _cells.Values[_cells.Index(cell)];
  const bool isTarget = priority >= 1 && canDestroy;
  if (building.Type == NewConstructionTypes::Floor) {
    if (isTarget && priority <= known) return;
  } else if (!canDestroy || (known >= 1 && !(isTarget && priority <= known))) {
    return;
  }
  const int before = std::exchange(known, isTarget ? priority : Cells::kBlocked);
  if (!isTarget) return;
  Buildings& targets = _targets[_cells.Index(cell)];
  if (IsUpright(building) && priority < before) targets.clear();  // drops less urgent targets
  targets.push_back(building);
}

glm::vec3 MapShark::PlaceOf(const NewBuildFullValue& building) {
  const glm::vec3& place = building.Value->Position;
  if (!IsUpright(building)) return place;
  const glm::vec2 floor = glm::vec2(CellOf(place)) * *MapHelper::GridSize;
  return {floor.x, place.y, floor.y};
}

void MapShark::Keep(const std::function<bool(const NewBuildFullValue&)>& isFit) {
  for (auto& [index, buildings] : _targets) {
    std::erase_if(buildings, [&](const NewBuildFullValue& building) { return !isFit(building); });
    if (buildings.empty()) _cells.Values[index] = Cells::kBlocked;
  }
}

CellPath MapShark::FindPath(const glm::vec3& shark) const {
  if (_cells.Values.empty()) return {};
  const glm::ivec2 start = glm::clamp(CellOf(shark) - _origin, glm::ivec2(0), _cells.Size - 1);
  for (int priority = 1; priority <= _lastPriority; ++priority) {
    CellPath path = Deikstra::FindClosest(_cells, start, priority);
    if (!path.empty() && _targets.contains(_cells.Index(path.back()))) return path;
  }
  return {};
}

MapShark::Buildings MapShark::FindTarget(const glm::vec3& shark) const {
  const CellPath path = FindPath(shark);
  return path.empty() ? Buildings() : _targets.at(_cells.Index(path.back()));
}

std::string MapShark::ToString(const std::optional<glm::vec3>& shark) const {
  const CellPath path = shark ? FindPath(*shark) : CellPath();
  const auto letter = [&](const glm::ivec2& cell) -> std::string {
    const int value = _cells.Values[_cells.Index(cell)];
    const std::string itself = value == 0 ? "_" : value == Cells::kBlocked ? "x" : std::to_string(value);
    if (std::ranges::find(path, cell) == path.end()) return itself;
    return cell == path.back() ? itself + "+" : cell == path.front() ? "A" : "-";
  };
  std::string rows, last = "_ ";
  for (int y = _cells.Size.y - 1; y >= 0; --y) {
    rows += std::to_string(std::abs(y + _origin.y)) + " ";
    for (int x = 0; x < _cells.Size.x; ++x) rows += letter({x, y}) + " ";
    rows += "\n";
  }
  for (int x = 0; x < _cells.Size.x; ++x) last += std::to_string(std::abs(x + _origin.x)) + " ";
  return "shift (" + std::to_string(_origin.x) + ", " + std::to_string(_origin.y) + ") \n" + rows + last;
}

}  // namespace game::enemies
