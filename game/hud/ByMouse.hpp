// Controls are made for thumbs. While a mouse is used, this makes a control smaller, moves it or hides it.
#pragma once

#include <optional>

#include "engine/interface/Controls.hpp"

namespace game::hud {

class ByMouse : public engine::Component {
 private:
  void OnFrame() override;
  void SetScale(float scale);
  void SetHidden(bool hidden);

  std::optional<glm::vec2> _place;  // the control's position by mouse
  float _scale = 1;                 // by mouse, of a control that covers its parent and goes on doing so
  bool _isHidden = false;           // by mouse, but its keys still work
  bool _isAlone = false;            // seen by mouse only
  FIELDS(ByMouse, _place, _scale, _isHidden, _isAlone)

  bool _isByMouse = false;
};

}  // namespace game::hud
