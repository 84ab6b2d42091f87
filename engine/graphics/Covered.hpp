// Parts of the screen that windows hide, so that nothing needs to be drawn there.
#pragma once

#include <glm/common.hpp>
#include <glm/vec2.hpp>
#include <span>

namespace engine {

class Object;

struct Covered {
  glm::ivec2 from, size;  // pixels of the screen
  const Object* owner;    // the window
  bool operator==(const Covered&) const = default;
};

/// Calls `draw(from, to)` for rectangles that together fill the area, except for what is `hidden`.
template <class Draw>
void DrawBeside(std::span<const Covered> hidden, const glm::ivec2& from, const glm::ivec2& to,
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

}  // namespace engine
