#include "game/construction/BuildHelpers.hpp"

#include <algorithm>
#include <glm/gtx/norm.hpp>

#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/physics/Physics.hpp"
#include "game/construction/ConstructionParts.hpp"
#include "game/construction/TurnedSize.hpp"

namespace game::construction {
namespace {

using core::MathUtils;
using enum NewConstructionTypes;

/// For each neighbour in `kNear`: the angles at which a half floor has a full edge on that side.
constexpr std::array<std::array<float, 2>, 4> kPossibleAngles{{{90, 180}, {0, 270}, {180, 270}, {0, 90}}};

constexpr float kGap = 0.05f;      // metres between a construction and what it stands or hangs on
constexpr float kFilled = 0.485f;  // how far a construction reaches to each side, as a part of its size

float Opposite(float angle) { return angle + 180 < 360 ? angle + 180 : angle - 180; }

/// The point nearest to `to`. Of several equally near points, the first.
template <class List, class Place>
auto FindNearest(const List& points, const glm::vec3& to, Place place) {
  return std::min_element(points.begin(), points.end(), [&](const auto& a, const auto& b) {
    return glm::distance2(place(a), to) < glm::distance2(place(b), to);
  });
}

glm::vec3 ItSelf(const glm::vec3& point) { return point; }

bool Holds(const std::vector<glm::vec3>& points, const glm::vec3& point) {
  return std::any_of(points.begin(), points.end(), [&](const glm::vec3& each) {
    return MathUtils::IsNear(each.x, point.x) && MathUtils::IsNear(each.y, point.y) &&
           MathUtils::IsNear(each.z, point.z);
  });
}

}  // namespace

void AbstractBuildHelper::Init(PreviewTrigger& trigger) {
  _trigger = trigger;
  trigger.AddExpectTags({"Head"});
  trigger.AddExpectLayers({"Ignore Raycast", "UI"});
}

engine::Box AbstractBuildHelper::RoomAt(const glm::vec3& position, const glm::vec3& size) const {
  return {position + glm::vec3(0, size.y * 0.5f + kGap, 0), size * kFilled};
}

glm::vec3 AbstractBuildHelper::GetGridForFloor(const glm::vec3& hit) const {
  const auto snap = [this](float value) {
    return static_cast<float>(engine::Round(value / _settings.Grid)) * _settings.Grid;
  };
  return {snap(hit.x), hit.y, snap(hit.z)};
}

bool AbstractBuildHelper::IsCollideWithLayer(const glm::vec3& position, const glm::vec3& size,
                                             const std::string& layer) const {
  const engine::Box below{position - glm::vec3(0, size.y * 0.5f, 0),
                          size * 0.5f - glm::vec3(0.05f, 0, 0.05f)};
  return !engine::physics::OverlapBox(below, engine::LayerMask{layer}).empty();
}

bool AbstractBuildHelper::IsCollideWithLayer2(const glm::vec3& position, const glm::vec3& size,
                                              const std::string& layer) {
  const engine::Box there{position + glm::vec3(0, size.y * 0.5f, 0), size * 0.5f};
  return std::ranges::any_of(
      engine::physics::SweepBoxAll(there, {0, 1, 0}, size.y, engine::LayerMask{layer}),
      [](const auto& hit) { return !engine::Contains(hit.HitObject().Name(), "Head"); });
}

bool AbstractBuildHelper::IsCollide(const glm::vec3& position, const glm::vec3& size) {
  const engine::Box inside{position + glm::vec3(0, size.y * 0.5f, 0),
                           size * 0.5f - glm::vec3(0.05f, 0.2f, 0.05f)};
  return !engine::physics::SweepBoxAll(inside, {0, 1, 0}).empty();
}

std::array<glm::vec3, 4> AbstractBuildHelper::Corners(const glm::vec3& position, const glm::vec3& size) {
  const glm::vec3 half = WithoutEdge(size) * 0.5f, x(half.x, 0, 0), z(0, 0, half.z);
  return {position + x + z, position - x + z, position + x - z, position - x - z};
}

bool AbstractBuildHelper::HasFoundation(const glm::vec3& position, const glm::vec3& size) const {
  const auto corners = Corners(position, size);
  return std::ranges::all_of(corners, [this](const glm::vec3& corner) { return IsFloorAt(corner); });
}

/// Whether a floor carries things at this point. A half floor fills only a triangle of its cell, and nets and
/// boats lie too low to carry anything.
bool AbstractBuildHelper::IsFloorAt(const glm::vec3& point) const {
  if (_data.IsDataRayCast(point, {Floor})) return true;
  return std::ranges::any_of(_data.GetAllType({FloorHalf, InWater}), [&](const NewBuildRecord& piece) {
    const NewConstructionsValue& row = *_constructions.Get(piece->Uid);
    if (row.IsLow || !NewBuildData::CheckCollide(point, piece->Position, row.Size)) return false;
    const glm::vec3 corner = glm::quat(glm::radians(piece->Angle)) * glm::vec3(1, 0, -1);
    return row.Type != FloorHalf || glm::dot(point - piece->Position, corner) >= 0;
  });
}

bool NewBuildHelperForFloor::CheckPlace(const glm::vec3& position, const glm::vec3& size) {
  const bool isTaken = _data.Check(position, {Floor, FloorHalf, InWater}) || ClosesLadder(position, size);
  if (!Expect(!isTaken, kTaken)) return false;
  if (_settings.IsGroundFloor(position)) return Expect(CheckOnGroundFloor(position, size), kNoFloorBeside);
  return Expect(!_data.IsDataCollide(WithoutEdge(size), position, _settings.OrdinaryGroup), kTaken) &&
         Expect(CheckOnHighFloor(position, size), kNoWallBelow);
}

/// Whether a floor here would cover the last opening over a ladder.
bool NewBuildHelperForFloor::ClosesLadder(const glm::vec3& position, const glm::vec3& size) const {
  const auto isUnderIt = [&](const glm::vec3& corner) {
    return glm::all(glm::lessThan(glm::abs(corner - position), size * 0.5f));
  };
  const NewBuildRecords ladders = _data.GetAllType({BigLadder});
  return std::any_of(ladders.begin(), ladders.end(), [&](const NewBuildRecord& ladder) {
    const glm::vec3 top = ladder->Position + glm::vec3(0, _settings.Height, 0);
    const auto corners = Corners(top, TurnedSize(_data.GetSize(ladder->Uid), ladder->Angle.y));
    return std::any_of(corners.begin(), corners.end(), isUnderIt) &&
           std::all_of(corners.begin(), corners.end(), [&](const glm::vec3& corner) {
             return isUnderIt(corner) || _data.IsDataRayCast(corner, _settings.FloorGroup);
           });
  });
}

bool NewBuildHelperForFloor::CheckOnGroundFloor(const glm::vec3& position, const glm::vec3& size) {
  for (size_t side = 0; side < std::size(kNear); ++side) {
    const glm::vec3 beside = position + kNear[side] * size.x;
    if (_data.Check(beside, {Floor, InWater})) return true;
    const NewBuildRecords halves = _data.GetAll(beside, FloorHalf);
    if (halves.size() > 1) return true;
    if (halves.empty()) continue;
    for (const float angle : kPossibleAngles[side])
      if (MathUtils::IsNear(halves[0]->Angle.y, Opposite(angle))) return true;
  }
  return false;
}

bool NewBuildHelperForFloor::CheckOnHighFloor(const glm::vec3& position, const glm::vec3& size) {
  return IsCollideWithLayer(position, size, _settings.LayerForWall) &&
         !(_trigger && _trigger->IsCollide(RoomAt(position, size), {_settings.LayerForHigh}));
}

bool NewBuildHelperForFloorHalf::CheckPlace(const glm::vec3& position, const glm::vec3& size) {
  const bool isTaken = _data.Check(position, {Floor, InWater}) || _data.Count(position, FloorHalf) > 1 ||
                       ClosesLadder(position, size);
  const bool isHeld = _settings.IsGroundFloor(position) || CheckOnHighFloor(position, size);
  return Expect(!isTaken, kTaken) && Expect(isHeld, kNoWallBelow) &&
         Expect(CheckOnGroundFloor(position, size), kNoFloorBeside);
}

bool NewBuildHelperForFloorHalf::CheckOnGroundFloor(const glm::vec3& position, const glm::vec3& size) {
  Angles.clear();
  if (const NewBuildRecord half = _data.Get(position, FloorHalf)) {
    Angles.push_back(Opposite(half->Angle.y));
    return true;
  }
  const auto add = [this](float angle) {
    if (std::none_of(Angles.begin(), Angles.end(),
                     [=](float each) { return MathUtils::IsNear(each, angle); }))
      Angles.push_back(angle);
  };
  for (size_t side = 0; side < std::size(kNear); ++side) {
    const glm::vec3 beside = position + kNear[side] * size.x;
    const auto& possible = kPossibleAngles[side];
    const NewBuildRecords halves = _data.GetAll(beside, FloorHalf);
    const bool facesUs =
        !halves.empty() && std::find(possible.begin(), possible.end(), halves[0]->Angle.y) == possible.end();
    if (_data.Check(beside, {Floor}) || halves.size() > 1 || facesUs)
      for (const float angle : possible) add(angle);
  }
  return !Angles.empty();
}

/// Floors are never in the way, so that a high thing may also stand under a low roof.
void NewBuildHelperForOrdinary::Init(PreviewTrigger& trigger) {
  AbstractBuildHelper::Init(trigger);
  trigger.AddExpectLayers({_settings.LayerForFloor});
}

/// Floors are never in the way, because the top of a ladder leans on the edge of the floor above.
void NewBuildHelperForBigLadder::Init(PreviewTrigger& trigger) {
  AbstractBuildHelper::Init(trigger);
  trigger.AddExpectLayers({_settings.LayerForFloor});
}

glm::vec3 NewBuildHelperForBigLadder::ToGrid(const glm::vec3& hit) {
  if (!_trigger) return hit;
  const float angle = _trigger->Owner().LocalAngles().y, half = _settings.Grid / 2;
  const glm::vec3 toEdge = IsAside(angle) ? glm::vec3(0, 0, half) : glm::vec3(half, 0, 0);
  const glm::vec3 nearest = GetGridForFloor(hit - toEdge) + toEdge;
  const glm::vec3 opposite = GetGridForFloor(hit) * 2.f - nearest;  // the opposite edge of the same cell
  const auto isWall = [this](const glm::vec3& edge) {
    return _data.IsDataCollide(glm::vec3(0.3f), edge, _settings.WallGroup);
  };
  return isWall(nearest) && !isWall(opposite) ? opposite : nearest;
}

bool NewBuildHelperForBigLadder::CheckPlace(const glm::vec3& position, const glm::vec3& size) {
  const auto above = Corners(position + glm::vec3(0, _settings.Height, 0), size);
  const bool isOpen = !std::ranges::all_of(
      above, [this](const glm::vec3& corner) { return _data.IsDataRayCast(corner, _settings.FloorGroup); });
  const bool isTaken =
      _data.IsDataCollide(size, position, _settings.OrdinaryGroup) || IsCollideByTrigger(position, size);
  return Expect(!isTaken, kTaken) && Expect(HasFoundation(position, size), kNoFloorBelow) &&
         Expect(isOpen, kNoOpening);
}

void NewBuildHelperForPillar::Init(PreviewTrigger& trigger) {
  AbstractBuildHelper::Init(trigger);
  trigger.AddExpectLayers({_settings.LayerForFloor, _settings.LayerForWall});
  trigger.AddExpectTags({"FishNet", "NetForCatching"});
}

void NewBuildHelperForPillar::FillPoints() {
  const float r = _settings.ShiftFromCenterForWall;
  const glm::vec3 right(r, 0, 0), ahead(0, 0, r);
  _points.clear();
  for (const NewBuildRecord& floor : _data.GetAllType({Floor}))
    for (const glm::vec3& corner : {right + ahead, -right - ahead, -right + ahead, right - ahead})
      _points.push_back(floor->Position + corner);
  for (const NewBuildRecord& half : _data.GetAllType({FloorHalf})) {
    const auto add = [&](float angle, std::initializer_list<glm::vec3> corners) {
      if (!MathUtils::IsNear(half->Angle.y, angle)) return;
      for (const glm::vec3& corner : corners) _points.push_back(half->Position + corner);
    };
    add(0, {right + ahead, -right - ahead, right - ahead});
    add(90, {-right + ahead, -right - ahead, right - ahead});
    add(180, {right + ahead, -right - ahead, -right + ahead});
    add(270, {right + ahead, -right + ahead, right - ahead});
  }
}

glm::vec3 NewBuildHelperForPillar::ToGrid(const glm::vec3& hit) {
  FillPoints();
  return _points.empty() ? glm::vec3(0) : *FindNearest(_points, hit, ItSelf);
}

bool NewBuildHelperForPillar::CheckPlace(const glm::vec3& position, const glm::vec3& size) {
  return Expect(!_data.Check(position, {Pillar}) && !IsCollideByTrigger(position, size), kTaken);
}

void NewBuildHelperForWall::Init(PreviewTrigger& trigger) {
  AbstractBuildHelper::Init(trigger);
  trigger.AddExpectLayers({_settings.LayerForFloor, _settings.LayerForWall});
}

void NewBuildHelperForWall::FillPoints() {
  const float r = _settings.ShiftFromCenterForWall;
  const glm::vec3 right(r, 0, 0), ahead(0, 0, r);
  for (auto* const list : {&_normalPoints, &_rotatedPoints, &_normalHalfPoints, &_rotatedHalfPoints})
    list->clear();
  for (const NewBuildRecord& floor : _data.GetAllType({Floor})) {
    _normalPoints.insert(_normalPoints.end(), {floor->Position + right, floor->Position - right});
    _rotatedPoints.insert(_rotatedPoints.end(), {floor->Position + ahead, floor->Position - ahead});
  }
  for (const NewBuildRecord& half : _data.GetAllType({FloorHalf})) {
    const auto add = [&](float angle, const glm::vec3& normal, const glm::vec3& rotated,
                         std::vector<glm::vec3>& diagonal) {
      if (!MathUtils::IsNear(half->Angle.y, angle)) return;
      _normalPoints.push_back(half->Position + normal);
      _rotatedPoints.push_back(half->Position + rotated);
      diagonal.push_back(half->Position);
    };
    add(0, right, -ahead, _normalHalfPoints);
    add(90, -right, -ahead, _rotatedHalfPoints);
    add(180, -right, ahead, _normalHalfPoints);
    add(270, right, ahead, _rotatedHalfPoints);
  }
  _points = _normalPoints;
  for (const auto* const list : {&_rotatedPoints, &_normalHalfPoints, &_rotatedHalfPoints})
    _points.insert(_points.end(), list->begin(), list->end());
}

glm::vec3 NewBuildHelperForWall::ToGrid(const glm::vec3& hit) {
  FillPoints();
  if (_points.empty()) return hit;
  return *FindNearest(_points, hit, ItSelf);
}

float NewBuildHelperForWall::AngleAt(const glm::vec3& point) const {
  if (Holds(_normalHalfPoints, point)) return 45;
  if (Holds(_rotatedHalfPoints, point)) return 135;
  return Holds(_rotatedPoints, point) ? 90 : 0;
}

bool NewBuildHelperForWall::CheckPlace(const glm::vec3& position, const glm::vec3& size) {
  const bool isTaken =
      _data.Check(position, {Wall}) || _data.IsDataCollide(size, position, _settings.OrdinaryGroup);
  return Expect(!isTaken, kTaken);
}

void NewBuildHelperForWallDecor::Init(PreviewTrigger& trigger) {
  AbstractBuildHelper::Init(trigger);
  trigger.AddExpectLayers({_settings.LayerForWall});
}

void NewBuildHelperForWallDecor::FillPoints() {
  _points.clear();
  for (const WallMarker* const marker : _view.BuildView->Owner().FindAllBelow<WallMarker>())
    _points.push_back({marker->Point->Position(), marker->Owner().Angles().y,
                       marker->Owner().Rotation() * glm::vec3(1, 0, 0)});
}

glm::vec3 NewBuildHelperForWallDecor::ToGrid(const glm::vec3& hit) {
  FillPoints();
  if (_points.empty()) return glm::vec3(0);
  const engine::Camera* const eye = engine::Camera::Main();
  const auto distance = [&](const WallDecorPoint& each) {
    constexpr float kHidden = 3;  // metres that a hidden place counts as farther away
    const glm::vec3 from = eye ? eye->Owner().Position() : each.Position, way = each.Position - from;
    const engine::LayerMask built{_settings.LayerForWall, _settings.LayerForFloor};
    const bool isHidden = glm::dot(way, each.Outward) > 0 ||
                          (eye && engine::physics::Raycast({from, way}, glm::length(way) * 0.95f, built,
                                                           engine::physics::Triggers::Ignore));
    return glm::distance(each.Position, hit) + (isHidden ? kHidden : 0);
  };
  const auto point = std::ranges::min_element(_points, {}, distance);
  return point->Position;
}

auto NewBuildHelperForWallDecor::FindAt(const glm::vec3& point) const -> const WallDecorPoint* {
  const auto nearest = FindNearest(_points, point, [](const WallDecorPoint& each) { return each.Position; });
  return nearest == _points.end() ? nullptr : &*nearest;
}

std::vector<glm::vec3> NewBuildHelperForWallDecor::Points() const {
  std::vector<glm::vec3> points;
  for (const WallDecorPoint& each : _points) points.push_back(each.Position);
  return points;
}

float NewBuildHelperForWallDecor::AngleAt(const glm::vec3& point) const {
  const WallDecorPoint* const at = FindAt(point);
  return at ? at->Angle : 0;
}

/// The room in front of the wall.
engine::Box NewBuildHelperForWallDecor::RoomAt(const glm::vec3& position, const glm::vec3& size) const {
  const WallDecorPoint* const at = FindAt(position);
  const glm::vec3 outward = at ? at->Outward : glm::vec3(0);
  return {position + outward * (glm::dot(glm::abs(outward), size) * 0.5f + kGap), size * kFilled};
}

bool NewBuildHelperForWallDecor::CheckPlace(const glm::vec3& position, const glm::vec3& size) {
  return Expect(!_points.empty(), kNoWall) && Expect(!IsCollideByTrigger(position, size), kTaken);
}

}  // namespace game::construction
