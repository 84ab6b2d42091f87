// Controls are made for thumbs. While a mouse is used, `ByMouse` makes its control smaller, moves the control
// or hides it. It can also show a control only for the mouse.
#pragma once

#include <optional>

#include "engine/interface/Controls.hpp"

namespace game::hud {

class ByMouse : public engine::Component {
 private:
  void OnFrame() override;
  void SetScale(float scale);
  void SetHidden(bool hidden);

  std::optional<glm::vec2> _place;  // position for the mouse, or for touch while the mouse is used
  float _scale = 1;                 // with the mouse; the control still fills its parent
  bool _isHidden = false;           // hidden while the mouse is used, but its keys still work
  bool _isAlone = false;            // shown only while the mouse is used
  bool _isForCaptured = false;      // with `_isAlone`: shown only while the mouse is captured
  FIELDS(ByMouse, _place, _scale, _isHidden, _isAlone, _isForCaptured)

  bool _isByMouse = false;
};

}  // namespace game::hud
