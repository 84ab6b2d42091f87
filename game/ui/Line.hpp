// An image that is stretched from one point of the screen to another. Nothing in the game draws one at
// present.
#pragma once

#include "engine/interface/Rect.hpp"

namespace game::ui {

class Line : public engine::Component {
 public:
  /// In pixels.
  void Draw(float x1, float y1, float x2, float y2);

 private:
  engine::Ref<engine::Rect> _line;
  FIELDS(Line, _line)
};

}  // namespace game::ui
