#include "game/ui/KeyLabel.hpp"

#include "engine/input/Keyboard.hpp"
#include "engine/scene/Describe.hpp"

namespace game::ui {

COMPONENT(KeyLabel)

std::string WithKeys(std::string text) {
  for (size_t from = text.find('['); from != text.npos; from = text.find('[', from + 1)) {
    const size_t to = text.find(']', from);
    if (to == text.npos) break;
    text.replace(from, to + 1 - from, engine::LabelOf(text.substr(from + 1, to - from - 1)));
  }
  return text;
}

void KeyLabel::Inject(engine::KeyboardChanged* changed) {
  if (!changed) return;
  changed->Leave(this, &KeyLabel::Show);
  changed->Listen(this, &KeyLabel::Show);
}

void KeyLabel::Set(std::string key) {
  _key = std::move(key);
  Show();
}

void KeyLabel::OnStarted() {
  if (_key.empty()) Set(Owner().Find<engine::Label>()->GetText());
}

void KeyLabel::Show() {
  if (!_key.empty()) Owner().Find<engine::Label>()->SetText(engine::LabelOf(_key));
}

}  // namespace game::ui
