/*
 * Suggests world positions for new pieces, and looks for walls. `HasWall` and `TryFindBuildPlace`
 * deal with the player's own dove; the two `TryBuild` methods deal with the stranger's dove that
 * `Builder` holds. Those two start from the player's place on the grid, list candidates with
 * `GetChilds`, drop the unsuitable ones, sort the rest by direction and turn the winner back into
 * a world position. `FindPlaceForOnWall` asks physics instead of the grid. An empty optional means
 * that nothing suited.
 */
#include "game/construction/BuilderHelper.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/physics/Physics.hpp"

namespace game::construction {

bool BuilderHelper::HasWall(const glm::vec3& look) const {
  const float grid = _settings.Grid;
  const glm::vec3 cell = _coordinates.Floor(look);
  // Only x and z come from the cell. The height stays that of the point, so the flat box tests a
  // thin layer there.
  return _data.IsDataCollide({grid, 0.2f, grid}, {cell.x, look.y, cell.z}, {NewConstructionTypes::Wall});
}

void BuilderHelper::TryFindBuildPlace(const std::string& uid) {
  constexpr float kSeconds = 1.25f;
  if (const auto place = _newFindConstructionPlace.GetOptimalPosition(uid)) _lookAt.Look(*place, kSeconds);
}

std::vector<Location> BuilderHelper::GetChilds(const Location& from, SectionType type, int circles) {
  const bool isCell = Coordinates::IsPlatform(from), isEdge = Coordinates::IsWall(from);
  std::vector<Location> places;
  const auto add = [&](int x, int y) { places.push_back(from + Location(x, y, 0)); };
  const Air placement = PlacementOf(type);
  if (placement == Air::Wall || placement == Air::Pillar) {
    if (isCell)
      for (const int x : {-2, -1, 1, 2})
        for (const int y : {-2, -1, 1, 2}) {
          // Leaves the eight edges such as (1, 2) and (-2, 1). Equal amounts would give corners or
          // middles of other cells, and the cell's own four sides are left out, as 0 isn't among
          // the offsets.
          if (std::abs(x) != std::abs(y)) add(x, y);
        }
    else
      for (const int way : {isEdge ? 2 : 3, isEdge ? -2 : -3}) {
        add(0, way);
        add(way, 0);
      }
    return places;
  }
  const int wide = circles * 2 + (isCell ? 0 : 1);
  // Steps of 2 keep the offsets odd or even like the reach itself. A cell with two circles gives
  // offsets from -4 to 4, so 24 places without its own. On an edge the reach is fixed and
  // `circles` has no effect.
  const glm::ivec2 reach = !isEdge ? glm::ivec2(wide) : from.x % 2 != 0 ? glm::ivec2(4, 3) : glm::ivec2(3, 4);
  for (int y = -reach.y; y <= reach.y; y += 2)
    for (int x = -reach.x; x <= reach.x; x += 2)
      if (x != 0 || y != 0) add(x, y);
  return places;
}

Location BuilderHelper::GetStart() const {
  constexpr glm::vec3 kDown(0, -0.5f, 0);
  // The grid counts from the dove's origin, so it is subtracted here and added again in `ToWorld`.
  const glm::vec3 place = _caster.GetPlayerPosition() + kDown - _builder.GetOrigin();
  return _coordinates.ToGrid(_coordinates.ToPosition(place, 0.5f));
}

glm::vec3 BuilderHelper::ToWorld(const Location& place) const {
  return _builder.GetOrigin() + _coordinates.ToWorld(place);
}

bool BuilderHelper::CanStand(const Location& place, SectionType type) const {
  const Air placement = PlacementOf(type);
  if (!_builder.Sections().IsEmpty(place, placement)) return false;
  if (placement == Air::Ground && place.z == 0) return true;  // floors float on the water
  // `Section::GetSupportChilds` picks the two floors beside a wall by its angle, so the trial
  // section needs one.
  const auto angle = static_cast<int>(_coordinates.Orientation(place));
  return _builder.HasSupport(
      {.X = place.x, .Y = place.y, .Z = place.z, .Angle = angle, .Orientation = placement}, type);
}

void BuilderHelper::SortByAngle(std::vector<Location>& places) const {
  const engine::Camera* const camera = _caster.GetCamera();
  const glm::vec3 player = _caster.GetPlayerPosition(),
                  ahead = camera ? camera->Owner().Forward() : glm::vec3(0, 0, 1);
  std::ranges::stable_sort(places, {}, [&](const Location& place) {
    const glm::vec3 way = ToWorld(place) - player;
    // Pairs compare the negated cosine first: -1 straight ahead, 0 sideways, 1 behind. The
    // distance decides only between equal directions.
    return std::pair(-glm::dot(glm::normalize(way), ahead), glm::length(way));
  });
}

std::optional<glm::vec3> BuilderHelper::TryBuild(SectionType type) const {
  std::vector<Location> places = GetChilds(GetStart(), type, 2);
  std::erase_if(places, [&](const Location& place) { return !CanStand(place, type); });
  SortByAngle(places);
  return places.empty() ? std::nullopt : std::optional(ToWorld(places.front()));
}

std::optional<glm::vec3> BuilderHelper::TryBuild2(SectionType type) const {
  constexpr int kFarthest = 5;
  const int storey = type == SectionType::AirGround ? 2 : 0;
  const Location start = GetStart();
  if (PlacementOf(type) != Air::Ground || start.z != storey) return std::nullopt;
  // From the middle of a cell, circle 0 is empty, as the cell itself is never a candidate, and the
  // search goes on with circle 1.
  for (int circles = 0; circles <= kFarthest; ++circles) {
    std::vector<Location> places = GetChilds(start, type, circles);
    std::erase_if(places,
                  [&](const Location& place) { return !_builder.Sections().IsEmpty(place, Air::Ground); });
    if (places.empty()) continue;
    SortByAngle(places);
    // The second place is taken without asking whether a floor lies beside it.
    const bool isFirst = places.size() < 2 || _builder.Sections().IsGroundConnected(places.front());
    return ToWorld(places[isFirst ? 0 : 1]);
  }
  return std::nullopt;
}

std::optional<glm::vec3> BuilderHelper::FindPlaceForOnWall() const {
  constexpr float kReach = 5, kUp = 3;
  const glm::vec3 player = _caster.GetPlayerPosition(), up(0, 1, 0);
  const auto walls = engine::physics::SweepSphereAll(kReach, {player - up, up}, kUp,
                                                     engine::LayerMask{_settings.LayerForWall});
  const auto distance = [&](const engine::physics::Hit& hit) {
    // Measures to the wall object's position, which is also the result, and not to the point of
    // contact.
    return glm::distance(hit.HitObject().Position(), player);
  };
  const auto nearest = std::ranges::min_element(walls, {}, distance);
  return nearest == walls.end() ? std::nullopt : std::optional(nearest->HitObject().Position());
}

}  // namespace game::construction
