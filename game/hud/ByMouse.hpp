// Controls are made for thumbs. While a mouse is used they are smaller, elsewhere or not there at all.
#pragma once

#include <optional>

#include "engine/interface/Controls.hpp"

namespace game::hud {

class ByMouse : public engine::Component {
 private:
  void OnFrame() override;
  void SetScale(float scale);
  void SetHidden(bool hidden);

  std::optional<glm::vec2> _place;  // in place of its own
  float _scale = 1;                 // of something that covers its parent, and goes on doing so
  bool _isHidden = false;           // keys still reach it
  bool _isAlone = false;            // fingers have no use for it
  FIELDS(ByMouse, _place, _scale, _isHidden, _isAlone)

  bool _isByMouse = false;
};

}  // namespace game::hud
