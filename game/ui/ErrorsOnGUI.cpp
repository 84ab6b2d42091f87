#include "game/ui/ErrorsOnGUI.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Template.hpp"

namespace game::ui {

COMPONENT(ErrorsOnGUI)

void ErrorsOnGUI::ShowError(const std::string& text) {
  engine::LogInfo("[Poldra].[Message] " + text);
  if (!_line) {
    engine::Object* const line = engine::FindTemplate("Controls/MessageLine");
    if (!line) return;
    _line = engine::Copy(*line, &Owner());
  }
  _line->SetActive(true);
  if (auto* label = _line->FindBelow<engine::Label>()) label->SetText(text);
  _timeForErase = engine::clock::Game() + _timeForEraseMessage;
}

void ErrorsOnGUI::OnFrame() {
  if (_line && _line->IsActiveItself() && engine::clock::Game() > _timeForErase) _line->SetActive(false);
}

}  // namespace game::ui
