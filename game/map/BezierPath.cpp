#include "game/map/BezierPath.hpp"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/graphics/Effects.hpp"
#include "engine/scene/Describe.hpp"

namespace game::map {
namespace {

glm::vec2 Mix(const glm::vec2& a, const glm::vec2& b, float t) {
  return glm::mix(a, b, glm::clamp(t, 0.f, 1.f));
}

glm::vec2 Direction(const glm::vec2& way) {
  const float length = glm::length(way);
  return length > 0 ? way / length : glm::vec2(0);
}

}  // namespace

COMPONENT(PathBuilder)

glm::vec2 Bezier::EvaluateQuadratic(const glm::vec2& a, const glm::vec2& b, const glm::vec2& c, float t) {
  return Mix(Mix(a, b, t), Mix(b, c, t), t);
}

glm::vec2 Bezier::EvaluateCubic(const glm::vec2& a, const glm::vec2& b, const glm::vec2& c,
                                const glm::vec2& d, float t) {
  return Mix(EvaluateQuadratic(a, b, c, t), EvaluateQuadratic(b, c, d, t), t);
}

Path::Path(const glm::vec2& center)
    : _points{center + glm::vec2(-1, 0), center + glm::vec2(-0.5f, 0.5f), center + glm::vec2(0.5f, -0.5f),
              center + glm::vec2(1, 0)} {}

std::array<glm::vec2, 4> Path::GetPointsInSegment(int segment) const {
  const int first = 3 * segment;
  return {(*this)[first], (*this)[first + 1], (*this)[first + 2], (*this)[first + 3]};
}

void Path::SetClosed(bool isClosed) {
  if (isClosed == _isClosed) return;
  _isClosed = isClosed;
  if (isClosed) {
    const glm::vec2 afterLast = 2.f * _points.back() - _points[NumPoints() - 2];
    const glm::vec2 beforeFirst = 2.f * _points[0] - _points[1];
    _points.insert(_points.end(), {afterLast, beforeFirst});
    if (!_autoSetControlPoints) return;
    BendAt(0);
    BendAt(NumPoints() - 3);
  } else {
    _points.resize(_points.size() - 2);
    if (_autoSetControlPoints) BendEnds();
  }
}

void Path::SetAutoSetControlPoints(bool isAuto) {
  if (isAuto == _autoSetControlPoints) return;
  _autoSetControlPoints = isAuto;
  if (!isAuto) return;
  for (int anchor = 0; anchor < NumPoints(); anchor += 3) BendAt(anchor);
  BendEnds();
}

void Path::AddSegment(const glm::vec2& anchor) {
  if (_isClosed) return SplitSegment(anchor, NumSegments() - 1);
  const glm::vec2 control = 2.f * _points.back() - _points[NumPoints() - 2];
  _points.insert(_points.end(), {control, (control + anchor) / 2.f, anchor});
  if (_autoSetControlPoints) BendAround(NumPoints() - 1);
}

void Path::SplitSegment(const glm::vec2& anchor, int segment) {
  const int place = 3 * segment + 3;
  _points.insert(_points.begin() + place - 1, {anchor, anchor, anchor});
  if (_autoSetControlPoints)
    BendAround(place);
  else
    BendAt(place);
}

/// Removes an anchor and two controls, unless only two anchors are left.
void Path::DeleteSegment(int anchor) {
  if (NumSegments() <= (_isClosed ? 2 : 1)) return;
  if (anchor == 0) {
    if (_isClosed) _points.back() = _points[2];
    _points.erase(_points.begin(), _points.begin() + 3);
  } else {
    const int first = anchor == NumPoints() - 1 && !_isClosed ? anchor - 2 : anchor - 1;
    _points.erase(_points.begin() + first, _points.begin() + first + 3);
  }
  if (_autoSetControlPoints) BendAround(std::min(anchor, (NumPoints() - 1) / 3 * 3));
}

void Path::MovePoint(int point, const glm::vec2& place) {
  point = LoopIndex(point);
  if (point % 3 != 0) return MoveControl(point, place);
  const glm::vec2 moved = place - _points[point];
  _points[point] = place;
  if (_autoSetControlPoints) return BendAround(point);
  for (const int control : {point - 1, point + 1})
    if (Has(control)) _points[LoopIndex(control)] += moved;
}

void Path::MoveControl(int control, const glm::vec2& place) {
  if (_autoSetControlPoints) return;
  _points[control] = place;
  const int way = control % 3 == 2 ? 1 : -1, opposite = control + 2 * way;
  if (!Has(opposite)) return;
  const glm::vec2& anchor = (*this)[control + way];
  const float length = glm::distance(anchor, (*this)[opposite]);
  _points[LoopIndex(opposite)] = anchor + Direction(anchor - place) * length;
}

void Path::BendAround(int anchor) {
  for (const int each : {anchor - 3, anchor, anchor + 3})
    if (Has(each)) BendAt(LoopIndex(each));
  BendEnds();
}

/// Puts both controls on one line through the anchor, each half as far away as the anchor on its side.
void Path::BendAt(int anchor) {
  glm::vec2 direction(0);
  float lengths[2] = {0, 0};
  for (const int side : {0, 1}) {
    const int neighbour = anchor + (side == 0 ? -3 : 3);
    if (!Has(neighbour)) continue;
    const glm::vec2 way = (*this)[neighbour] - _points[anchor];
    const float sign = side == 0 ? 1 : -1;
    direction += sign * Direction(way);
    lengths[side] = sign * glm::length(way);
  }
  direction = Direction(direction);
  for (const int side : {0, 1})
    if (const int control = anchor + 2 * side - 1; Has(control))
      _points[LoopIndex(control)] = _points[anchor] + direction * lengths[side] / 2.f;
}

void Path::BendEnds() {
  if (_isClosed) return;
  const int last = NumPoints() - 1;
  _points[1] = (_points[0] + _points[2]) / 2.f;
  _points[last - 1] = (_points[last] + _points[last - 2]) / 2.f;
}

std::vector<glm::vec2> Path::CalculateEvenlySpacedPoints(float spacing, float resolution) const {
  std::vector<glm::vec2> points{_points[0]};
  if (spacing <= 0) return points;
  glm::vec2 previous = _points[0];
  float carried = 0;
  for (int segment = 0; segment < NumSegments(); ++segment) {
    const auto [a, b, c, d] = GetPointsInSegment(segment);
    const float controls = glm::distance(a, b) + glm::distance(b, c) + glm::distance(c, d);
    const float length = glm::distance(a, d) + controls / 2;
    const auto divisions = std::max(1, static_cast<int>(std::ceil(length * resolution * 10)));
    for (int step = 1; step <= divisions; ++step) {
      const glm::vec2 point =
          Bezier::EvaluateCubic(a, b, c, d, static_cast<float>(step) / static_cast<float>(divisions));
      for (carried += glm::distance(previous, point); carried >= spacing; carried -= spacing) {
        previous = point + Direction(previous - point) * (carried - spacing);
        points.push_back(previous);
      }
      previous = point;
    }
  }
  return points;
}

void PathBuilder::Paint() {
  for (const glm::vec2& place : Path.CalculateEvenlySpacedPoints(Spacing, Resolution)) {
    engine::Object& point = engine::Object::Make("Point", Parrent);
    point.SetLocalPosition({place, 0});
    point.SetLocalScale(glm::vec3(Size));
    auto& sprite = point.Add<engine::WorldSprite>();
    sprite.Sprite = Image;
    sprite.FacesCamera = false;
  }
}

void PathBuilder::Clear() {
  const std::vector<engine::Object*> points(Parrent->Children().begin(), Parrent->Children().end());
  for (engine::Object* const point : points) point->Destroy();
}

}  // namespace game::map
