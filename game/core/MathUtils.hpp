// Ranges, angles, lines and polygons. Angles are in degrees.
#pragma once

#include <algorithm>
#include <array>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <limits>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Fields.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"

namespace game::core {

/// Whole numbers, both ends included.
struct Range {
  int Min = 0, Max = 0;

  int Random() const { return engine::Chance().Int(Min, Max + 1); }
  FIELDS(Range, Min, Max)
};

struct MathUtils {
  static float PointDirection(const glm::vec2& from, const glm::vec2& to);  // 0 up to 360
  static float Sin(float degrees, float length);
  static float Cos(float degrees, float length);
  static glm::vec2 Vector2(float degrees, float length) {
    return {Cos(degrees, length), Sin(degrees, length)};
  }
  /// The turn from `current` to `to`, folded into -90 to 90: a turn of 170 reads as 10.
  static float GetAngle(float current, float to);
  /// Turns `current` by `GetAngle`, but by at most `speed`.
  static float SetAngle(float current, float to, float speed);
  static bool ContainsPoint(const std::vector<glm::vec2>& polygon, const glm::vec2& point);
  /// Where two lines meet, each told by a point and a direction; none when they pass each other or are
  /// parallel.
  static std::optional<glm::vec3> LineIntersect(const glm::vec3& point1, const glm::vec3& direction1,
                                                const glm::vec3& point2, const glm::vec3& direction2);
  /// Equal but for the last digits.
  static bool IsNear(float a, float b) {
    return std::abs(a - b) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
  }
  template <class T>
  static T Parse(std::string_view value, T otherwise) {
    return engine::ToNumber<T>(value).value_or(otherwise);
  }
  /// How many cells a grid needs along its longer and its shorter side to have at least `pieces`.
  static glm::vec2 GetRowsAndCols(int pieces, float width, float height);
  template <class List>
  static void Shuffle(List& list) {
    for (int left = static_cast<int>(list.size()); left > 1; --left)
      std::swap(list[engine::Chance().Int(0, left)], list[left - 1]);
  }
};

struct ConvexHull {
  /// The convex hull of the points. It begins with the leftmost one and ends with it again. Nothing uses it
  /// at present.
  static std::vector<glm::vec2> Around(std::vector<glm::vec2> points);
};

struct Area {
  float x = 0, y = 0, width = 0, height = 0;
  bool Contains(const glm::vec2& point) const {
    return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
  }
  bool Overlaps(const Area& other) const;  // touching edges count
};

/// Finds objects by their position, `glm::vec2 T::GetPosition()`. Objects outside the bounds are not kept.
/// Nothing uses it at present.
template <class T>
class QuTree {
 public:
  QuTree(const Area& bounds, int maxSize, int maxDepth)
      : m_maxObjectCount(maxSize), m_maxDepth(maxDepth), m_bounds(bounds) {}

  void Insert(T* object) {
    if (!m_bounds.Contains(object->GetPosition())) return;
    if (cells[0]) return InsertBelow(object);
    m_storedObjects.push_back(object);
    if (static_cast<int>(m_storedObjects.size()) <= m_maxObjectCount || m_maxDepth < 1) return;
    const float width = m_bounds.width / 2, height = m_bounds.height / 2;
    const auto cell = [&](float x, float y) {
      return std::make_unique<QuTree>(Area{x, y, width, height}, m_maxObjectCount, m_maxDepth - 1);
    };
    cells = {cell(m_bounds.x + width, m_bounds.y), cell(m_bounds.x, m_bounds.y),
             cell(m_bounds.x, m_bounds.y + height), cell(m_bounds.x + width, m_bounds.y + height)};
    for (T* stored : std::exchange(m_storedObjects, {})) InsertBelow(stored);
  }
  void Remove(T* object) {
    std::erase(m_storedObjects, object);
    for (const auto& cell : cells)
      if (cell && cell->m_bounds.Contains(object->GetPosition())) cell->Remove(object);
  }
  void Clear() {
    m_storedObjects.clear();
    cells = {};
  }
  std::vector<T*> RetrieveObjectsInArea(const Area& area) const {
    std::vector<T*> found;
    if (!m_bounds.Overlaps(area)) return found;
    for (T* object : m_storedObjects)
      if (area.Contains(object->GetPosition())) found.push_back(object);
    for (const auto& cell : cells)
      if (cell)
        for (T* object : cell->RetrieveObjectsInArea(area)) found.push_back(object);
    return found;
  }
  int Count(const Area& area) const { return static_cast<int>(RetrieveObjectsInArea(area).size()); }

 private:
  void InsertBelow(T* object) {
    for (const auto& cell : cells)
      if (cell->m_bounds.Contains(object->GetPosition())) return cell->Insert(object);
  }

  int m_maxObjectCount, m_maxDepth;
  std::vector<T*> m_storedObjects;
  Area m_bounds;
  std::array<std::unique_ptr<QuTree>, 4> cells;
};

}  // namespace game::core
