#include "game/construction/ConverterToNewBuild.hpp"

#include <algorithm>

namespace game::construction {
namespace {

using enum NewConstructionTypes;

}  // namespace

void ConverterToNewBuild::Convert(const BuilderJson& data) {
  for (const Section& section : data.Sections)
    if (section.Element == "Pillar")
      ConvertPillar(section);
    else
      ConvertOrdinary(section);
  if (std::none_of(data.Sections.begin(), data.Sections.end(),
                   [](const Section& section) { return section.Element == "LeadersBoard"; }))
    AddLeadersBoard();
}

glm::vec3 ConverterToNewBuild::GetNewPosition(const Section& section) const {
  return section.Position * glm::vec3(_settings.Grid, 1, _settings.Grid);
}

void ConverterToNewBuild::ConvertOrdinary(const Section& section) {
  NewBuildValue value;
  value.Uid = NewName(section.Element);
  value.Position = GetNewPosition(section);
  value.Angle.y = static_cast<float>(section.Angle);
  value.Unique = section.Uid;
  _newBuild.Build(value);
}

void ConverterToNewBuild::ConvertPillar(const Section& section) {
  const NewBuildRecord floor = _data.Get(GetNewPosition(section), Floor);
  if (!floor) return;
  const float s = _settings.ShiftFromCenterForWall;
  const glm::vec3 middle = floor->Position;
  for (const glm::vec3& corner : {glm::vec3(s, 0, s), {-s, 0, -s}, {-s, 0, s}, {s, 0, -s}})
    if (!_data.Check(middle + corner, {Pillar})) Build("Pillar", middle + corner);
}

void ConverterToNewBuild::AddLeadersBoard() {
  for (const NewBuildFullValue& free : _helper.GetFreeWaterConstructions())
    if (free.Type == Floor) return Build("LeadersBoard", free.Value->Position);
  if (const auto cell = GetFreePositionForFoundation()) {
    Build("ThatchFoundation", *cell);
    Build("LeadersBoard", *cell);
  }
}

/// Looks for a free cell beside the dove, in growing squares around the origin.
std::optional<glm::vec3> ConverterToNewBuild::GetFreePositionForFoundation() const {
  for (int half = 1; half < 25; ++half)
    for (int x = -half; x < half; ++x)
      for (int z = -half; z < half; ++z) {
        const glm::vec3 cell = glm::vec3(x, 0, z) * _settings.Grid;
        if (IsFreeBesideDove(cell)) return cell;
      }
  return std::nullopt;
}

bool ConverterToNewBuild::IsFreeBesideDove(const glm::vec3& cell) const {
  const float grid = _settings.Grid;
  const glm::vec3 size(grid, 0.2f, grid);
  if (_data.IsDataCollide(size, cell, _settings.FloorGroup)) return false;
  for (const glm::vec3& way : {glm::vec3(-grid, 0, 0), {grid, 0, 0}, {0, 0, grid}, {0, 0, -grid}})
    if (_data.IsDataCollide(size, cell + way, {Floor, InWater})) return true;
  return false;
}

}  // namespace game::construction
