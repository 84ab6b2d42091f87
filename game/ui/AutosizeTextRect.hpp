// A text whose rectangle is as wide as its longest line, up to a width at which lines wrap.
#pragma once

#include "engine/interface/Controls.hpp"

namespace game::ui {

class AutosizeTextRect : public engine::Component {
 public:
  const std::string& GetText() const { return Owner().Find<engine::Label>()->GetText(); }
  void SetText(const std::string& text);

 private:
  float _mostWidth = 360;  // units
  FIELDS(AutosizeTextRect, _mostWidth)
};

}  // namespace game::ui
