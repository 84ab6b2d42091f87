#include "game/construction/Coordinates.hpp"

#include <cmath>

#include "engine/base/Numbers.hpp"
#include "game/construction/NewBuildSettings.hpp"

namespace game::construction {
namespace {

constexpr Location kFirstCell(15, 15, 0);  // its coordinates in layouts

float ToMultiple(float value, float step) { return static_cast<float>(engine::Round(value / step)) * step; }
bool IsOdd(int number) { return number % 2 != 0; }

}  // namespace

glm::vec3 Coordinates::Cell() const { return {_settings.Grid, _settings.Height, _settings.Grid}; }

Location Coordinates::ToGrid(const glm::vec3& position) const {
  const glm::vec3 halves = position / (Cell() * 0.5f);
  return kFirstCell + Location(engine::Round(halves.x), std::floor(halves.z), engine::Round(halves.y));
}

glm::vec3 Coordinates::ToWorld(const Location& place) const {
  const glm::vec3 halves(place - kFirstCell);
  return glm::vec3(halves.x, halves.z, halves.y) * Cell() * 0.5f;
}

glm::vec3 Coordinates::Snap(const glm::vec3& position, const glm::vec3& cell) {
  return {ToMultiple(position.x, cell.x), std::floor(position.y / cell.y) * cell.y,
          ToMultiple(position.z, cell.z)};
}

glm::vec3 Coordinates::ToPosition(const glm::vec3& position, float size) const {
  return Snap(position, Cell() * size);
}

glm::vec3 Coordinates::Ceil(const glm::vec3& position) const {
  return Floor(position) + glm::vec3(0, _settings.Height, 0);
}

bool Coordinates::IsPlatform(const Location& place) { return IsOdd(place.x) && IsOdd(place.y); }
bool Coordinates::IsWall(const Location& place) { return IsOdd(place.x) != IsOdd(place.y); }

float Coordinates::Orientation(const Location& place) const {
  if (!IsWall(place)) return static_cast<float>(_index % 4 * 90);
  return static_cast<float>(_index % 2 * 180 + (IsOdd(place.x) ? 90 : 0));
}

}  // namespace game::construction
