#include "game/ui/AutosizeTextRect.hpp"

#include <cmath>

#include "engine/scene/Describe.hpp"

namespace game::ui {

COMPONENT(AutosizeTextRect)

void AutosizeTextRect::SetText(const std::string& text) {
  engine::Label& label = *Owner().Find<engine::Label>();
  engine::Rect& rect = *Owner().Find<engine::Rect>();
  label.SetText(text);
  rect.SetWidth(_mostWidth);
  rect.SetWidth(std::ceil(label.PreferredSize().x));
}

}  // namespace game::ui
