#include "game/construction/NewBuildPreview.hpp"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/physics/Physics.hpp"
#include "game/construction/TurnedSize.hpp"

namespace game::construction {
namespace {

constexpr float kNearest = 0.8f, kStepBack = 0.15f;  // metres from the player; metres of a step towards him
constexpr float kGap = 0.03f;                        // metres between a wall and what leans on it
constexpr float kSteep = 0.3f;                       // how steep a look up to the next storey is
constexpr float kReach = 5;  // metres ahead of the player, where a look at the horizon puts a floor

bool IsFar(const glm::vec3& place, const View& view, const NewBuildSettings& settings) {
  return glm::distance(place, view.Eyes) > static_cast<float>(settings.MaxDistanceForBuild);
}

}  // namespace

using enum NewConstructionTypes;

NewBuildPreviewManager::NewBuildPreviewManager() : _view(engine::Bound<NewBuildView>().PreviewView) {}

void NewBuildPreviewManager::Show(const std::string& uid, bool alwaysWrong) {
  _currentSkin.clear();
  _isAlwaysWrong = alwaysWrong;
  _isShow = _spot.IsRight = false;
  _construction = _constructions.Get(uid);
  if (!_construction || (uid != _oldUid && !Create(uid))) return;
  _oldUid = uid;
  _isShow = true;
  _view->Owner().SetActive(true);
}

bool NewBuildPreviewManager::Create(const std::string& uid) {
  engine::Object* const original = _constructionSource->GetConstructionPrefab(uid);
  if (!original) return false;
  _view->Create(*original);
  _helper.Init(*_construction, _view->CreateTrigger(_construction->Size, _construction->Type == WallDecor));
  TakeAngle();
  return true;
}

void NewBuildPreviewManager::SetSkin(const std::string& skin) {
  _currentSkin = skin;
  _view->SetSkin(skin);
}

void NewBuildPreviewManager::Hide() {
  _isShow = false;
  if (_view) _view->Owner().SetActive(false);
}

std::vector<float> NewBuildPreviewManager::GetAngles() {
  return _construction->Type == FloorHalf ? _helper.GetBuilderForFloorHalf().Angles
                                          : _settings.GetAngles(_construction->Type);
}

size_t NewBuildPreviewManager::IndexIn(const std::vector<float>& angles) const {
  return _indexAngle < angles.size() ? _indexAngle : 0;
}

/// The angle of the construction at this place. It depends on the place, on the player's view and on the
/// angle that he has chosen, for each type in its own way.
float NewBuildPreviewManager::AngleAt(const glm::vec3& place, const View& view) {
  if (_construction->Type == WallDecor) return _helper.GetBuilderForDecorWall().AngleAt(place);
  const std::vector<float> angles = GetAngles();
  if (angles.empty()) return _spot.Angle;
  float angle = angles[IndexIn(angles)];
  if (_construction->Type == Ordinary) {  // turns its front to the player
    const float ahead = glm::degrees(std::atan2(view.Ahead.x, view.Ahead.z));
    angle += std::round(ahead / 90) * 90 + 180;
  }
  if (_construction->Type == Wall) {
    const float along = _helper.GetBuilderForWall().AngleAt(place);
    const bool isBehind = along >= 90 ? place.z <= view.Eyes.z : place.x > view.Eyes.x;
    angle += along + (isBehind ? 180.f : 0.f);
  }
  return std::fmod(angle + 360, 360.f);
}

void NewBuildPreviewManager::TakeAngle() {
  const std::optional<View> view = _caster.GetView();
  if (view) _spot.Angle = AngleAt(_spot.Position, *view);
}

void NewBuildPreviewManager::Rotate() {
  if (!_construction) return;
  const std::vector<float> angles = GetAngles();
  if (angles.empty()) return;
  _indexAngle = (IndexIn(angles) + 1) % angles.size();
  TakeAngle();
}

void NewBuildPreviewManager::TurnTo(float angle) {
  if (!_construction) return;
  for (size_t index = 0; index < GetAngles().size(); ++index) {
    _indexAngle = index;
    TakeAngle();
    if (core::MathUtils::IsNear(_spot.Angle, angle)) return;
  }
}

void NewBuildPreviewManager::Tick() {
  const std::optional<View> view = _isShow && _construction ? _caster.GetView() : std::nullopt;
  if (!view) return;
  const bool isTurning = _lookAt.IsLookNow();
  if (!isTurning) {
    _spot = FindSpot(*view);
  } else if (const auto aim = _caster.Cast(*view)) {  // the preview glides to its next place
    _spot = {.Position = *aim, .Angle = AngleAt(*aim, *view)};
  }
  if (!_view) return;
  _view->SetPosition(_spot.Position);
  _view->SetRotation(_spot.Angle);
  _view->SetMaterial(IsPreviewRight() || isTurning);
  _view->ApplyChanger();
}

std::string NewBuildPreviewManager::WhyNot() { return _isShow && !_isAlwaysWrong ? _spot.WhyNot : ""; }

glm::vec3 NewBuildPreviewManager::GetTargetPosition() {
  const std::optional<View> view = _construction ? _caster.GetView() : std::nullopt;
  return view ? _helper.ToGrid(Aim(*view), *_construction) : _spot.Position;
}

bool NewBuildPreviewManager::CanPlaceAt(const glm::vec3& point) {
  const std::optional<View> from = _construction ? _caster.GetView() : std::nullopt;
  if (!from || IsFar(point, *from, _settings)) return false;
  const View view{from->Eyes, glm::normalize(point - from->Eyes)};
  // Most places are ruled out by this check alone, which is quick.
  const bool isFree = _construction->Type == Ordinary || _construction->Type == BigLadder;
  if (!isFree && !SpotAt(point, view).IsRight) return false;
  const Spot spot = SpotAt(_helper.ToGrid(Aim(view), *_construction), view);
  return spot.IsRight && glm::distance(spot.Position, point) < _settings.Grid * 0.6f;
}

/// Where the player aims. For a floor that doesn't fit there, the nearest free cell.
auto NewBuildPreviewManager::FindSpot(const View& view) -> Spot {
  const glm::vec3 aim = Aim(view);
  Spot spot = SpotAt(_helper.ToGrid(aim, *_construction), view);
  if (spot.IsRight || spot.WhyNot == kTooFar || !IsFloor()) return spot;
  if (const auto cell = FindCellNear(aim, view)) return *cell;
  if (IsFar(spot.Position, view, _settings)) spot.WhyNot = kTooFar;
  return spot;
}

auto NewBuildPreviewManager::FindCellNear(const glm::vec3& aim, const View& view) -> std::optional<Spot> {
  const glm::vec3& eyes = view.Eyes;
  const glm::vec3 way(aim.x - eyes.x, 0, aim.z - eyes.z);
  const glm::vec3 meant =
      glm::length(way) < kReach ? aim : glm::vec3(eyes.x, aim.y, eyes.z) + way * (kReach / glm::length(way));
  std::vector<glm::vec3> cells;
  for (int x = -1; x <= 1; ++x)
    for (int z = -1; z <= 1; ++z)
      cells.push_back(_helper.ToGrid(meant + glm::vec3(x, 0, z) * _settings.Grid, *_construction));
  std::ranges::stable_sort(cells, {}, [&](const glm::vec3& cell) { return glm::distance(cell, meant); });
  for (const glm::vec3& cell : cells)
    if (const Spot spot = SpotAt(cell, view); spot.IsRight) return spot;
  return std::nullopt;
}

auto NewBuildPreviewManager::SpotAt(const glm::vec3& place, const View& view) -> Spot {
  const bool fits = _helper.CheckPlace(place, AngleAt(place, view), *_construction);
  // Half floors have their angle only after the check.
  Spot spot{.Position = place, .Angle = AngleAt(place, view)};
  if (!fits)
    spot.WhyNot = _helper.WhyNot(*_construction);
  else if (IsFar(place, view, _settings))
    spot.WhyNot = kTooFar;
  else if (!IsSeen(place, view))
    spot.WhyNot = kTaken;
  else
    spot.IsRight = true;
  return spot;
}

bool NewBuildPreviewManager::IsFloor() const {
  return _construction->Type == Floor || _construction->Type == FloorHalf || _construction->Type == InWater;
}

/// Whether no wall or ceiling hides the place. Of a floor the side that is turned to the player counts, so he
/// sees a roof from before the house, but not from the next room.
bool NewBuildPreviewManager::IsSeen(const glm::vec3& place, const View& view) {
  if (_construction->Type == Ordinary || _construction->Type == BigLadder)
    return true;  // things and ladders are put in front of walls
  const engine::Box room = _helper.RoomAt(place, AngleAt(place, view), *_construction);
  glm::vec3 middle = room.center, half = room.half * 0.8f;  // without the ends that stand in other walls
  if (IsFloor()) {
    constexpr float kBeside = 0.02f;
    middle.y = view.Eyes.y > place.y ? place.y + kBeside : place.y - _construction->Size.y - kBeside;
    half = room.half;
  }
  half.y = 0;
  const glm::vec3 nearest = glm::clamp(view.Eyes, middle - half, middle + half);
  const glm::vec3 corner = half * 0.8f, other(corner.x, 0, -corner.z);  // a pillar can't hide all corners
  return std::ranges::any_of(
      std::initializer_list<glm::vec3>{nearest, middle, middle * 2.f - nearest, middle + corner,
                                       middle - corner, middle + other, middle - other},
      [&](const glm::vec3& point) { return !_caster.Hides(view.Eyes, point); });
}

glm::vec3 NewBuildPreviewManager::Aim(const View& view) {
  switch (_construction->Type) {
    case Ordinary:
    case BigLadder:
      return AimAtFreeFloor(view);
    case WallDecor:
      return AimAtWall(view);
    case Wall:
    case Pillar:
      return AimAtNextStorey(view).value_or(AimAtEdge(view));
    default:
      return AimAtCell(view);
  }
}

/// The point of the storey above that the player sees when he looks up past a ceiling.
std::optional<glm::vec3> NewBuildPreviewManager::AimAtNextStorey(const View& view) {
  const float above = _caster.Feet(view.Eyes).y + _settings.Height;
  const auto aim = view.Ahead.y < kSteep ? std::nullopt : _caster.Cast(view);
  const bool isThere =
      aim && std::ranges::any_of(_data.GetAllType({Floor, FloorHalf}), [&](const NewBuildRecord& floor) {
        return core::MathUtils::IsNear(floor->Position.y, above);
      });
  return isThere && IsSeen(_helper.ToGrid(*aim, *_construction), view) ? aim : std::nullopt;
}

glm::vec3 NewBuildPreviewManager::AimAtOwnStorey(const View& view) const {
  const glm::vec3 &from = view.Eyes, &ahead = view.Ahead, feet = _caster.Feet(from);
  const float flat = std::max(0.001f, glm::length(glm::vec2(ahead.x, ahead.z)));
  const float farthest = static_cast<float>(_settings.MaxDistanceForBuild) - 1;
  const float distance = std::min(farthest, (from.y - feet.y) * flat / std::max(0.001f, -ahead.y));
  return feet + glm::vec3(ahead.x, 0, ahead.z) * (distance / flat);
}

/// The point at which the player aims, or a point on this side of what hides the cell there.
glm::vec3 NewBuildPreviewManager::AimAtCell(const View& view) {
  const glm::vec3 aim = _caster.Cast(view).value_or(AimAtOwnStorey(view));
  if (IsSeen(_helper.ToGrid(aim, *_construction), view)) return aim;
  const auto before = _caster.Hides(view.Eyes, aim);
  if (!before) return aim;
  const glm::vec3 place = before->point - view.Ahead * kStepBack;
  return {place.x, aim.y, place.z};
}

/// The point at which the player aims, moved back from the sea behind the floor and out of walls.
glm::vec3 NewBuildPreviewManager::AimAtFreeFloor(const View& view) {
  const glm::vec3 size = TurnedSize(_construction->Size, AngleAt(_spot.Position, view));
  const glm::vec3 feet = _caster.Feet(view.Eyes), aim = BeforeWall(feet, AimAtOwnStorey(view), size);
  const NewBuildHelperForOrdinary& helper = _helper.GetBuilderForOrdinary();
  const float distance = std::max(0.001f, glm::distance(aim, feet));
  for (float back = 0; back < distance - kNearest; back += kStepBack) {
    const glm::vec3 place = glm::mix(aim, feet, back / distance);
    if (!helper.HasFoundation(place, size)) continue;
    const glm::vec3 free = BeforeWall(feet, place, size);
    if (helper.HasFoundation(free, size)) return free;
  }
  return aim;
}

std::optional<engine::physics::Hit> NewBuildPreviewManager::Meet(const std::string& layer,
                                                                 const glm::vec3& from,
                                                                 const glm::vec3& way) const {
  return engine::physics::Raycast({from, way}, glm::length(way), engine::LayerMask{layer},
                                  engine::physics::Triggers::Ignore);
}

/// The wall at which the player aims, or the wall ahead when he looks at the floor or the ceiling.
glm::vec3 NewBuildPreviewManager::AimAtWall(const View& view) const {
  const glm::vec3 way = view.Ahead * static_cast<float>(_settings.MaxDistanceForBuild);
  auto wall = Meet(_settings.LayerForWall, view.Eyes, way);
  const auto floor = Meet(_settings.LayerForFloor, view.Eyes, way);
  if (!wall || (floor && floor->distance < wall->distance))
    wall = Meet(_settings.LayerForWall, view.Eyes, {way.x, 0, way.z});
  return wall ? wall->point : AimAtOwnStorey(view);
}

/// The point at which the player aims, or the point of the wall that hides it.
glm::vec3 NewBuildPreviewManager::AimAtEdge(const View& view) const {
  const glm::vec3 aim = AimAtOwnStorey(view);
  const auto wall = _caster.MeetWall(view.Eyes, aim - view.Eyes);
  return wall ? glm::vec3(wall->point.x, aim.y, wall->point.z) : aim;
}

/// Moves `aim` to this side of all walls, so that a thing of this size stands in front of them, also in a
/// corner.
glm::vec3 NewBuildPreviewManager::BeforeWall(const glm::vec3& feet, const glm::vec3& aim,
                                             const glm::vec3& size) const {
  const glm::vec3 belowWindows(0, 0.4f, 0), half = size * 0.5f + kGap;
  const auto wall = _caster.MeetWall(feet + belowWindows, aim - feet);
  const bool isBehind = wall && std::abs(wall->normal.y) < 0.5f;
  glm::vec3 place =
      isBehind ? wall->point + wall->normal * glm::dot(glm::abs(wall->normal), half) : aim + belowWindows;
  for (const glm::vec3 side : {glm::vec3(1, 0, 0), {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}}) {
    const float room = glm::dot(glm::abs(side), half);
    const auto other = Meet(_settings.LayerForWall, place, side * room);
    if (other) place -= side * (room - other->distance);
  }
  return {place.x, aim.y, place.z};
}

NewBuildValue NewBuildPreviewManager::GetPreview() {
  NewBuildValue value;
  if (_construction) value.Uid = _construction->Uid;
  value.Angle.y = _spot.Angle;
  value.Position = _spot.Position;
  value.Skin = _currentSkin;
  return value;
}

}  // namespace game::construction
