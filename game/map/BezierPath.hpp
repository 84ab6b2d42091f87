// Bezier curves with sprites at even distances along them, to lay out a map. The present scenes have none.
#pragma once

#include <array>

#include "engine/graphics/Bitmap.hpp"
#include "engine/scene/Object.hpp"

namespace game::map {

struct Bezier {
  static glm::vec2 EvaluateQuadratic(const glm::vec2& a, const glm::vec2& b, const glm::vec2& c, float t);
  static glm::vec2 EvaluateCubic(const glm::vec2& a, const glm::vec2& b, const glm::vec2& c,
                                 const glm::vec2& d, float t);
};

/// The points of a path are an anchor, two controls, an anchor and so on. A closed path ends with two
/// controls, from which the path leads back to the first anchor.
class Path {
 public:
  explicit Path(const glm::vec2& center = glm::vec2(0));

  const glm::vec2& operator[](int point) const { return _points[LoopIndex(point)]; }
  int NumPoints() const { return static_cast<int>(_points.size()); }
  int NumSegments() const { return NumPoints() / 3; }
  std::array<glm::vec2, 4> GetPointsInSegment(int segment) const;

  bool IsClosed() const { return _isClosed; }
  void SetClosed(bool isClosed);
  /// Whether the controls are set by the anchors around them, and not by hand.
  bool AutoSetControlPoints() const { return _autoSetControlPoints; }
  void SetAutoSetControlPoints(bool isAuto);

  void AddSegment(const glm::vec2& anchor);
  void SplitSegment(const glm::vec2& anchor, int segment);
  void DeleteSegment(int anchor);
  /// An anchor takes its controls along. A control turns the other control of its anchor. Controls can't be
  /// moved while `AutoSetControlPoints` is true.
  void MovePoint(int point, const glm::vec2& place);

  std::vector<glm::vec2> CalculateEvenlySpacedPoints(float spacing, float resolution = 1) const;

 private:
  int LoopIndex(int point) const { return (point % NumPoints() + NumPoints()) % NumPoints(); }
  bool Has(int point) const { return _isClosed || (point >= 0 && point < NumPoints()); }
  void MoveControl(int control, const glm::vec2& place);
  void BendAround(int anchor);
  void BendAt(int anchor);
  void BendEnds();

  std::vector<glm::vec2> _points;
  bool _isClosed = false, _autoSetControlPoints = false;
  FIELDS(Path, _points, _isClosed, _autoSetControlPoints)
};

/// Holds a path. A derived class paints something along it.
class PathCreator : public engine::Component {
 public:
  map::Path Path;

  void CreatePath() { Path = map::Path(); }
  virtual void Paint() = 0;
  virtual void Clear() = 0;

 private:
  FIELDS(PathCreator, Path)
};

class PathBuilder : public PathCreator {
 public:
  void Paint() override;
  void Clear() override;

 private:
  float Spacing = 0.1f, Size = 1, Resolution = 1;
  engine::SpriteRef Image;
  engine::Ref<engine::Object> Parrent;
  FIELDS_AFTER(PathCreator, PathBuilder, Spacing, Size, Resolution, Image, Parrent)
};

}  // namespace game::map
