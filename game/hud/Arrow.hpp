// Puts an arrow at one edge of another control.
#pragma once

#include "engine/interface/Controls.hpp"

namespace game::hud {

enum class Orientation { Left, Right, Up, Down };
NAMES(Orientation, Left, Right, Up, Down)

class Arrow : public engine::Component {
 private:
  void OnFrame() override;

  engine::Ref<engine::Rect> _parent;
  Orientation _orientation = Orientation::Left;
  bool _refresh = false;  // true moves the arrow to the edge in the next frame
  FIELDS(Arrow, _parent, _orientation, _refresh)
};

}  // namespace game::hud
