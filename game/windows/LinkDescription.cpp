#include "game/windows/LinkDescription.hpp"

#include "engine/scene/Describe.hpp"

namespace game::windows {

COMPONENT(LinkDescription)

void LinkDescription::Init(const std::string& title, const std::string& text, const engine::Rect& source,
                           ui::Action onHide) {
  _title->SetText(title);
  _text->SetText(text);
  _onHide = std::move(onHide);
  ShowAt(source);
}

void LinkDescription::Hide() {
  BaseDescription::Hide();
  ui::Do(std::exchange(_onHide, nullptr));
}

}  // namespace game::windows
