// What a window hides of the world, which needn't be drawn there.
#pragma once

#include <glm/common.hpp>
#include <glm/vec2.hpp>
#include <optional>
#include <span>
#include <vector>

#include "engine/scene/Component.hpp"

namespace engine {

/// Nothing shows through the graphic of its object, but at the rim.
class Opaque : public Component {
 public:
  struct Area {
    glm::ivec2 from, size;  // pixels of the screen
    const Object* owner;
    bool operator==(const Area&) const = default;
  };
  /// Large ones, behind which nothing of the world can be seen now.
  static std::vector<Area> Areas();
  /// Draws what none of these hides, in as many rectangles as that takes.
  template <class Draw>
  static void DrawBeside(std::span<const Area> hidden, const glm::ivec2& from, const glm::ivec2& to,
                         const Draw& draw) {
    if (from.x >= to.x || from.y >= to.y) return;
    if (hidden.empty()) return draw(from, to);
    const glm::ivec2 start = glm::clamp(hidden[0].from, from, to),
                     end = glm::clamp(hidden[0].from + hidden[0].size, start, to);
    const auto others = hidden.subspan(1);
    DrawBeside(others, from, {to.x, start.y}, draw);
    DrawBeside(others, {from.x, start.y}, {start.x, end.y}, draw);
    DrawBeside(others, {end.x, start.y}, {to.x, end.y}, draw);
    DrawBeside(others, {from.x, end.y}, to, draw);
  }

 private:
  void OnEnabled() override;
  void OnStarted() override { _isPlaced = true; }
  void OnDisabled() override;
  bool IsWhole() const;
  std::optional<Area> Hides() const;

  float Rim = 24;  // units: round corners, and what smooths edges looks at
  bool _isPlaced = false;

  FIELDS(Opaque, Rim)
};

}  // namespace engine
